// Turns what the display tree tells its canvas into a list of commands.
#pragma once

#include "engine/paint/list.h"

namespace engine {

class Recorder : public Canvas {
public:
    // Records into `list` what lies in `window`, in device pixels; `base` turns content units into those.
    Recorder(List& list, const PixelBox& window, const Transform& base);

    void push(const Transform& own, double alpha, Blend blend) override;
    void pushSnap() override;
    void pushClip(const Box& box, double radius) override;
    void pushKept(const Box& reach, double blur, const Color& tint, double rim) override;
    void pushCoarse() override;
    void pushLens() override;
    void pushMask(const Box& reach, const std::string& file, const Transform& place) override;
    void pop() override;

    void shape(const Path& path, const Paint& fill, const Stroke& stroke) override;
    void text(const std::string& text, const TextStyle& style, const Paint& fill, Point topLeft) override;
    void picture(const std::string& file, const Box& box, const Look& look) override;
    void bars(const Bars& bars) override;
    void pixels(const PixelImage& image) override;
    bool sees(const Box& box) const override;

private:
    struct State {
        Transform transform;
        double alpha = 1;
        Blend blend = Blend::NORMAL;
        int clip = -1;
        PixelBox window;
        bool layer = false; // opened with this state
        bool loose = false; // pictures needn't lie on whole pixels
        bool lens = false;  // a camera comes and goes
    };
    // A group that becomes a picture of its own before it is painted.
    struct Layer {
        List list;
        List* outer = nullptr;
        State state;     // of the canvas around it
        Transform place; // of the picture's pixels around it
        PixelBox box;    // in the group's coordinates, scaled
        double blur = 0; // device pixels
        int rim = 0;
        std::string mask;
        Transform maskPlace;
        size_t awaited = 0; // pictures, before it was opened
        Color tint = WHITE;
        bool passing = false; // another one in the next frame
    };
    void open(const Box& reach, double blur, const std::string& mask, const Transform& maskPlace);
    void close(Layer& layer, int width, int height);
    double steady(uint64_t key, double scale) const;
    Ink ink(const Paint& paint, const Box& box, const Transform& t);
    void settle(Ink& ink);
    void addPicture(Picture picture, const Transform& place, const Color& tint);
    void add(Command&& command, const Box& touched, Hash hash);

    List* list_;
    double unit_; // device pixels a content unit; what is drawn at this scale lies on whole pixels
    State state_;
    std::vector<State> states_;
    std::vector<std::unique_ptr<Layer>> layers_;
};

} // namespace engine
