#include "ui/avatar.h"

#include "core/db/connection.h"
#include "engine/shapes.h"

namespace game::ui::avatar {

namespace {

struct Row {
    double skinR, skinG, skinB;
    int eyes, nose, mouth, hair;
    double hairR, hairG, hairB;
    int brows;
    double browsR, browsG, browsB;
    int beard;
    double beardR, beardG, beardB, irisR, irisG, irisB;
    int chest;
};

struct Layer {
    std::string file;
    std::optional<Color> tint;
    bool loses = false; // its colour when the character dies
};

std::vector<Layer> layers(const AvatarLook& figure, const Options& options) {
    const AvatarLook::Features& look = figure.look;
    std::string sex = std::to_string(options.sex);
    auto number = [](int value) { return std::to_string(value); };
    bool prisoner = options.jail == 1;
    std::vector<Layer> layers{{"hair/" + number(look.hair) + "cb", look.hairTint, true},
                              {"hair/" + number(look.hair) + "bb"},
                              {"body/neckC", look.skin, true},
                              {"body/neckB"},
                              {"body/bodyC" + sex, look.skin, true},
                              {"body/headC", look.skin, true},
                              {"body/bodyB" + sex},
                              {"chest/" + sex + number(look.chest)},
                              {"body/headB"},
                              {"eyebrows/" + number(look.brows) + "c", look.browsTint, true},
                              {"eyebrows/" + number(look.brows) + "b"},
                              {"eyes/" + number(look.eyes) + "w"},
                              {"eyes/" + number(look.eyes) + "c", look.iris, true},
                              {"eyes/" + number(look.eyes) + "b"},
                              {"nose/" + number(look.nose)},
                              {"lips/" + number(look.mouth), {}, true},
                              {"cloth/" + (prisoner ? "jail" + sex : figure.clothesId), {}, true}};
    if (!prisoner)
        for (const std::string& piece : figure.jewelry) layers.push_back({"jew/" + piece, {}, true});
    layers.push_back({"beard/" + number(look.beard) + "c", look.beardTint, true});
    layers.push_back({"beard/" + number(look.beard) + "b"});
    layers.push_back({"hair/" + number(look.hair) + "cf", look.hairTint, true});
    layers.push_back({"hair/" + number(look.hair) + "bf"});
    return layers;
}

Ref<Image> add(Group& group, const Layer& layer, const Options& options) {
    Ref<Image> image = engine::addImage(group, "look/" + layer.file + ".png", CANVAS_WIDTH * options.scale,
                                        CANVAS_HEIGHT * options.scale);
    if (!image) return {};
    image->x = options.x;
    image->y = options.baseY;
    image->anchorY = 1;
    image->tint = layer.tint.value_or(engine::WHITE);
    return image;
}

} // namespace

std::optional<AvatarLook> load(db::Connection& db, int who) {
    std::optional<Row> row = db.row<Row>(
        "SELECT skin_r, skin_g, skin_b, eyes, nose, mouth, hair, hair_r, hair_g, hair_b, eyeb, eyeb_r, eyeb_g, "
        "eyeb_b, beard, beard_r, beard_g, beard_b, eyes_r, eyes_g, eyes_b, chest FROM look WHERE who = ?",
        who);
    if (!row) return {};
    return AvatarLook{{.skin = {row->skinR, row->skinG, row->skinB},
                       .eyes = row->eyes,
                       .nose = row->nose,
                       .mouth = row->mouth,
                       .hair = row->hair,
                       .hairTint = {row->hairR, row->hairG, row->hairB},
                       .brows = row->brows,
                       .browsTint = {row->browsR, row->browsG, row->browsB},
                       .beard = row->beard,
                       .beardTint = {row->beardR, row->beardG, row->beardB},
                       .iris = {row->irisR, row->irisG, row->irisB},
                       .chest = row->chest},
                      db.value<std::string>("SELECT id FROM clothes WHERE who = ? AND now = 1", who),
                      db.rows<std::string>("SELECT id FROM jew WHERE who = ? AND now = 1", who)};
}

AvatarParts draw(Group& parent, const AvatarLook& look, const Options& options) {
    std::vector<Layer> all = layers(look, options);
    if (options.shadow) {
        // The figure's outline, soft and dark. It rests, so it is painted once.
        constexpr double DARK = 0.4, SOFT = 35;
        Ref<Group> shadow = parent.add<Group>();
        shadow->blur = SOFT * options.scale;
        shadow->alpha = DARK;
        for (const Layer& layer : all)
            if (Ref<Image> image = add(shadow, layer, options)) image->tint = engine::BLACK;
    }
    AvatarParts parts;
    for (const Layer& layer : all) {
        Ref<Image> image = add(parent, layer, options);
        if (!image) continue;
        if (options.jail == 2 && layer.loses) image->filter = Image::Filter::GREY;
        if (layer.file == "body/headB") parts.head = image;
    }
    return parts;
}

} // namespace game::ui::avatar
