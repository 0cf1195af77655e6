/*
 * Shows a turning globe: a sphere computed pixel by pixel and dots projected over it, both from
 * the same longitude and tilt. A touch changes only these angles and the momentum; the frame
 * handler then moves the view on and redraws. In each frame a finger comes first, then a requested
 * focus, then momentum, and after a rest the globe turns by itself. A tap is matched to the dots'
 * places from the last redraw.
 */
#include "ui/globe.h"

#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/touch.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::ui::globe {

using engine::Touch;
using engine::WHITE;
using std::numbers::pi;

namespace {

constexpr const char* PICTURE = "images/world/globe.png";
constexpr Color HALO{0.25, 0.55, 1};
constexpr double STEEPEST = 50 * pi / 180, STEEPEST_DRAG = 0.87; // tilt

double radians(double degrees) { return degrees * pi / 180; }

// Rises from 0 to 1 between the two bounds, flat at both ends, so that no edge shows where a shade
// begins.
double smoothstep(double from, double to, double value) {
    double t = std::clamp((value - from) / (to - from), 0.0, 1.0);
    return t * t * (3 - 2 * t);
}

// One pixel of the sphere: the world's picture on it, lit from the upper left, with a blue rim of air.
Color surface(const engine::PixelImage::Source& world, double u, double v, double lon, double tilt) {
    constexpr double LIGHT_X = -0.45, LIGHT_Y = 0.55, LIGHT_Z = 0.75;
    static const double lightLength = std::hypot(LIGHT_X, LIGHT_Y, LIGHT_Z);
    // Both run from -1 to 1, y upwards. `distance` is the square of the distance from the centre,
    // so the limits below are squares too: 0.72 lies at about 0.85 of the radius.
    double x = 2 * u - 1, y = 1 - 2 * v, distance = x * x + y * y;
    if (distance > 1) return {0, 0, 0, 0};
    double z = std::sqrt(1 - distance);

    // Undoes the tilt that `project` applies; change the two together or the dots leave their
    // places. At the centre this yields the latitude `tilt` and the longitude `lon`.
    double upright = y * std::cos(tilt) + z * std::sin(tilt), depth = -y * std::sin(tilt) + z * std::cos(tilt);
    double latitude = std::asin(std::clamp(upright, -1.0, 1.0)), longitude = std::atan2(x, depth) + lon;
    // Longitude 0 is the middle of the picture. Taking off the whole turns wraps the rest: 1.25
    // reads at 0.25. Latitude can't wrap and is held just inside the picture.
    double across = longitude / (2 * pi) + 0.5;
    Color ground = world.at(across - std::floor(across), std::clamp(0.5 - latitude / pi, 0.001, 0.999));

    // From 0.45 on the dark side to 1.1 in full light, which is why each channel is capped at 1.
    double light = 0.45 + 0.65 * std::max(0.0, (x * LIGHT_X + y * LIGHT_Y + z * LIGHT_Z) / lightLength);
    double rim = smoothstep(0.72, 1, distance) * 0.45;
    // Fades out the outermost ring of pixels, so that the outline isn't jagged.
    double edge = 1 - smoothstep(0.975, 1, distance);
    auto channel = [&](double ground, double air) { return std::min(1.0, ground * light + air * rim); };
    return {channel(ground.r, HALO.r), channel(ground.g, HALO.g), channel(ground.b, HALO.b), edge};
}

} // namespace

bool supported() { return engine::files::find(PICTURE).has_value(); }

// Turns the place about the axis by the view's longitude, then tips it towards the viewer. A place
// at the view's longitude and at latitude `tilt` comes out as (0, 0, 1); a negative z is the far
// side.
Point3 project(double lat, double lon, double viewLon, double tilt) {
    double latitude = radians(lat), longitude = radians(lon) - viewLon;
    double y = std::sin(latitude), z = std::cos(latitude) * std::cos(longitude);
    return {std::cos(latitude) * std::sin(longitude), y * std::cos(tilt) - z * std::sin(tilt),
            y * std::sin(tilt) + z * std::cos(tilt)};
}

struct GlobeView::State {
    struct Dot {
        MapDot spec;
        Ref<Circle> halo, dot, ring;
        double phase = 0; // of the pulse
        double x = 0, y = 0;
        bool visible = false;
    };
    Group& group;
    double radius;
    // What faces the viewer. The longitude isn't wrapped and may grow past a full turn; what reads
    // it has to cope with that.
    double lon, tilt;    // radians
    double velocity = 0; // radians a frame
    int idle = 0;        // frames without motion
    bool dragging = false;
    // `moved` adds up the whole path, so a finger that wanders off and comes back is no tap.
    double lastX = 0, lastY = 0, lastTime = 0, moved = 0;
    struct Focus {
        double lon, tilt;
    };
    std::optional<Focus> focus{};
    std::string selected{};
    std::vector<Dot> dots{};
    std::function<void(const std::string&)> onTap{};
    Ref<engine::PixelImage> sphere{};
    Ref<Circle> ring{};

    Ref<Circle> circle(double radius, Color color) {
        Ref<Circle> circle = group.add<Circle>(radius);
        circle->fill = color;
        return circle;
    }
    Ref<Circle> outline(double radius, double width, double alpha) {
        Ref<Circle> ring = circle(radius, WHITE);
        ring->fill = Paint{};
        ring->stroke = engine::Stroke{.paint = WHITE.withAlpha(alpha), .width = width};
        return ring;
    }

    // The order of adding is the order of stacking: air, sphere, dots, then the ring of the
    // selected one. The dots get their places only in `redraw`.
    void build(const std::vector<MapDot>& specs) {
        circle(1.12 * radius, HALO.withAlpha(0.1));
        circle(1.04 * radius, HALO.withAlpha(0.12));
        sphere = group.add<engine::PixelImage>(PICTURE, 2 * radius, 2 * radius, surface);
        for (const MapDot& spec : specs) {
            Dot dot{.spec = spec};
            dot.halo = circle(2.4 * spec.size, spec.colour.withAlpha(0.12 + 0.3 * spec.glow));
            dot.dot = circle(spec.size, spec.colour);
            dot.dot->stroke = engine::Stroke{.paint = engine::BLACK.withAlpha(0.35), .width = 1};
            if (spec.home) dot.ring = outline(spec.size + 3.5, 1.5, 0.9);
            dots.push_back(dot);
        }
        ring = outline(10, 2.5, 1);
        ring->visible = false;
    }

    void redraw() {
        sphere->a = lon;
        sphere->b = tilt;
        // Hidden until the loop meets the selected dot, so a code that no dot has shows no ring.
        ring->visible = false;
        for (Dot& dot : dots) {
            Point3 place = project(dot.spec.lat, dot.spec.lon, lon, tilt);
            // At z 0.05 a dot is still clear, from 0.3 on it is opaque.
            double alpha = std::min(1.0, (place.z - 0.05) * 4); // fades in behind the rim
            dot.visible = place.z > 0.05;
            dot.x = place.x * radius;
            // The projection counts y upwards, the screen downwards.
            dot.y = -place.y * radius;
            auto put = [&](Ref<Circle> circle) {
                if (!circle) return;
                circle->visible = dot.visible;
                circle->x = dot.x;
                circle->y = dot.y;
                circle->alpha = std::max(0.0, alpha);
            };
            put(dot.halo);
            put(dot.dot);
            put(dot.ring);
            if (dot.visible && dot.spec.pulse) {
                // The phase advances with each redraw in which the dot is visible; one breath
                // takes about 105 of them.
                dot.phase += 0.06;
                double scale = 1 + 0.35 * (0.5 + 0.5 * std::sin(dot.phase));
                dot.halo->xScale = scale;
                dot.halo->yScale = scale;
            }
            if (!selected.empty() && dot.spec.code == selected) {
                put(ring);
                ring->radius = dot.spec.size + 6;
            }
        }
    }

    void frame() {
        constexpr double STILL = 0.0002, INERTIA = 0.94, EASING = 0.12, ARRIVED = 0.002, IDLE_SPIN = 0.0025;
        constexpr int REST = 40; // frames before it turns by itself
        if (dragging) {
            // The finger turns it.
        } else if (focus) {
            // The shorter way round: from 170 degrees to -170 it is 20 forward, not 340 back.
            double way = std::remainder(focus->lon - lon, 2 * pi);
            // Covers 12% of what is left in each frame, so it slows down as it arrives and needs
            // the limit below to end.
            lon += EASING * way;
            tilt += EASING * (focus->tilt - tilt);
            if (std::abs(way) < ARRIVED && std::abs(focus->tilt - tilt) < ARRIVED) focus.reset();
            idle = 0;
        } else if (std::abs(velocity) > STILL) {
            lon += velocity;
            // A velocity of 0.01 falls below `STILL` after about 64 frames.
            velocity *= INERTIA;
        } else if (++idle > REST) {
            lon += IDLE_SPIN;
        }
        redraw();
    }

    void touch(const Touch& touch, Object& area) {
        constexpr double TAP = 10, REACH = 22;
        switch (touch.phase) {
        case Touch::BEGAN:
            // Keeps the rest of the drag with the globe, so that a page around it doesn't scroll.
            area.capture();
            dragging = true;
            moved = velocity = 0;
            idle = 0;
            focus.reset();
            break;
        case Touch::MOVED: {
            if (!dragging) return;
            double dx = touch.x - lastX, dy = touch.y - lastY;
            moved += std::abs(dx) + std::abs(dy);
            // A finger that moves by one radius turns the globe by one radian. The minus lets the
            // ground follow the finger.
            lon -= dx / radius;
            tilt = std::clamp(tilt + dy / radius, -STEEPEST_DRAG, STEEPEST_DRAG);
            // Scales the step to a frame of 16: events 32 apart count half. The inner limit
            // prevents a division by zero, the outer one a speed above the step itself.
            velocity = -dx / radius * std::min(1.0, 16 / std::max(1.0, touch.time - lastTime));
            break;
        }
        case Touch::ENDED:
        case Touch::CANCELLED:
            dragging = false;
            if (touch.phase == Touch::ENDED && moved < TAP && onTap) {
                velocity = 0;
                // The dots' places are relative to the group, the touch is in screen coordinates.
                engine::Point at = group.fromScreen({touch.x, touch.y});
                const Dot* nearest = nullptr;
                double best = REACH;
                for (const Dot& dot : dots) {
                    double distance = std::hypot(dot.x - at.x, dot.y - at.y);
                    if (!dot.visible || distance >= best) continue;
                    best = distance;
                    nearest = &dot;
                }
                // A copy of the code, so that the handler's string doesn't depend on the dot.
                if (nearest) onTap(std::string(nearest->spec.code));
            }
            return;
        }
        lastX = touch.x;
        lastY = touch.y;
        lastTime = touch.time;
    }
};

GlobeView::GlobeView(double radius, Options options)
    : state_(new State{.group = *this,
                       .radius = radius,
                       .lon = radians(options.lon),
                       .tilt = std::clamp(radians(options.tilt), -STEEPEST, STEEPEST)}) {
    state_->onTap = std::move(options.onTap);
    state_->build(options.dots);
    // Added last and a little larger than the sphere, so it lies over the dots and takes their
    // touches for the whole globe.
    Ref<Circle> area = state_->circle(1.1 * state_->radius, engine::BLACK.withAlpha(0.01));
    area->onTouch([this, area](const Touch& touch) {
        state_->touch(touch, area);
        return true;
    });
    // Takes the tap too, so that nothing beneath the globe hears it.
    area->onTap([](const engine::Tap&) { return true; });
    engine::eachFrame([self = Ref<GlobeView>(*this)](double) {
        self->state_->frame();
        return true;
    });
    state_->redraw();
}
// Stands here because `State` must be complete where the unique_ptr deletes it.
GlobeView::~GlobeView() = default;

void GlobeView::focus(double lat, double lon) {
    // The latitude becomes the tilt: a place at 35 comes to the centre, one at 65 stays above it
    // because the tilt stops at 50.
    state_->focus = State::Focus{radians(lon), std::clamp(radians(lat), -STEEPEST, STEEPEST)};
    state_->velocity = 0;
}

void GlobeView::select(const std::string& code) {
    state_->selected = code;
    // Moves the ring at once instead of with the next frame; the view itself doesn't turn.
    state_->redraw();
}

Ref<GlobeView> new_(Group& parent, double cx, double cy, double r, Options options) {
    if (!supported()) return {};
    Ref<GlobeView> globe = parent.add<GlobeView>(r, std::move(options));
    globe->x = cx;
    globe->y = cy;
    return globe;
}

} // namespace game::ui::globe
