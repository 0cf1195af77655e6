// X: the way into the network, and the older list of posts for as long as it isn't there.
#include "phone/classic/look.h"
#include "phone/social2/store.h"
#include "phone/x/schema.h"
#include "ui/functions.h"
#include "ui/scene.h"

namespace game::social2 {

namespace {

class X : public Scene {
    void create(const Params& params) override {
        if (x::schema::enabled && store::active(db(), who())) return leaveTo("x_home", params);
        classic::tweets(*this, params);
        functions::mask(view());
    }
};

const scenes::Entry<X> entry("twitter");

} // namespace
} // namespace game::social2
