// A screen with a header and one list, which most screens are:
//
//     class Cert : public ListScene {
//         Header header() override { return {"CERTIFICATIONS", {.onBack = [this] { leaveTo("settings"); }}}; }
//         double draw(Group& content, double width) override { ... return height; }
//     };
//
// What it was entered with stands in `params()`. Others draw the same frame by hand, with pieces of ui/page.h.
#pragma once

#include "ui/page.h"
#include "ui/scene.h"

namespace game::ui {

class ListScene : public Scene {
public:
    struct Header {
        std::string title;
        page::HeaderOptions options;
        std::string thing; // a picture for the free room below a short list
        Color light = theme::color::tint;
    };

protected:
    virtual Header header() = 0;                           // asked for first: a screen reads its rows here
    virtual double draw(Group& content, double width) = 0; // answers the height

private:
    void create(const Params& params) final {
        page::backdrop(view());
        auto [title, options, thing, light] = header();
        double top = page::header(view(), title, options);
        double end = top;
        page::scroll(view(), top, [&](Group& content, double width) {
            double height = draw(content, width);
            end += height;
            return height;
        });
        if (!thing.empty()) page::ornament(view(), end, thing, light);
        functions::mask(view());
        if (std::string text = params["toast"].text(); !text.empty()) kit::toast(view(), text);
    }
};

} // namespace game::ui
