// What the shapes look like and which points belong to them. How they are painted is paint/'s business.
#include "engine/shapes.h"

#include "engine/paint/canvas.h"
#include "engine/paint/pictures.h"
#include "engine/time.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

// A chart's line has so many points that it pays to keep its picture while something moves over it.
constexpr size_t MANY = 100;

// The anchor is a fraction of the size and lies at the object's origin: 0.5 with a width of 80
// gives -40 to 40, and 0 starts the box at the origin.
Box anchoredBox(const Object& object, double width, double height) {
    return {-object.anchorX * width, -object.anchorY * height, width, height};
}

// Starts from the first point rather than from 0, or the origin would always be part of the box.
Box around(const std::vector<Point>& points) {
    if (points.empty()) return {};
    double left = points[0].x, right = left, top = points[0].y, bottom = top;
    for (Point p : points) {
        left = std::min(left, p.x), right = std::max(right, p.x);
        top = std::min(top, p.y), bottom = std::max(bottom, p.y);
    }
    return {left, top, right - left, bottom - top};
}

// Counts the edges that a line from the point to the right crosses; an odd number means inside. In
// a square from 0 to 10, the point 5, 5 crosses only the right edge. Without points the loop
// doesn't run, so the wrapped `last` is never used.
bool inside(const std::vector<Point>& points, Point at) {
    bool in = false;
    for (size_t i = 0, last = points.size() - 1; i < points.size(); last = i++) {
        Point a = points[i], b = points[last];
        // Comparing both ends with the same > counts a corner shared by two edges once and leaves
        // out level edges, which would divide by 0.
        if ((a.y > at.y) != (b.y > at.y) && at.x < (b.x - a.x) * (at.y - a.y) / (b.y - a.y) + a.x) in = !in;
    }
    return in;
}

// The distance to the stretch between a and b, not to the endless line. `length` is the squared
// length, and t the place of the nearest point, held within 0 and 1: from 5, 3 to the stretch 0, 0
// to 10, 0 it is 0.5, and the distance 3. If both ends are the same, t stays 0.
double distance(Point at, Point a, Point b) {
    double dx = b.x - a.x, dy = b.y - a.y, length = dx * dx + dy * dy;
    double t = length > 0 ? std::clamp(((at.x - a.x) * dx + (at.y - a.y) * dy) / length, 0.0, 1.0) : 0;
    return std::hypot(at.x - a.x - t * dx, at.y - a.y - t * dy);
}

} // namespace

Box Shape::reach() const {
    Box box = bounds();
    // Without a stroke nothing is painted beyond the bounds. A stroke of 4 adds 4 on every side,
    // though a straight edge takes only 2.
    if (std::holds_alternative<std::monostate>(stroke->paint)) return box;
    double wide = stroke->width; // twice what straight sides need: corners reach further
    return {box.x - wide, box.y - wide, box.width + 2 * wide, box.height + 2 * wide};
}

// ---- rectangle

Rect::Rect(double width, double height, double radius) : w(this, width), h(this, height), radius(this, radius) {}
Box Rect::bounds() const { return anchoredBox(*this, w, h); }
void Rect::setSize(double width, double height) { w = width, h = height; }
// The whole box can be hit, rounded corners included.
bool Rect::hit(Point own) const { return bounds().contains(own); }

void Rect::draw(Canvas& canvas) const {
    std::array<double, 4> round = corners;
    // One radius serves for all corners unless at least one corner has been set on its own.
    if (round == std::array<double, 4>{}) round.fill(radius);
    // No corner is rounder than half the shorter side: 100 by 40 with a radius of 30 gets 20. The
    // inner max keeps the upper limit from falling below 0, which clamp doesn't allow.
    double most = std::min(w, h) / 2;
    for (double& r : round) r = std::clamp(r, 0.0, std::max(0.0, most));
    canvas.shape({.kind = Path::RECT, .box = bounds(), .corners = round}, fill, stroke);
}

// ---- circle and ring

Circle::Circle(double radius) : radius(this, radius) {}
Box Circle::bounds() const { return anchoredBox(*this, 2 * radius, 2 * radius); }
// Takes the largest circle that fits: 100 by 60 gives a radius of 30.
void Circle::setSize(double width, double height) { radius = std::min(width, height) / 2; }
void Circle::draw(Canvas& canvas) const { canvas.shape({.kind = Path::ELLIPSE, .box = bounds()}, fill, stroke); }

bool Circle::hit(Point own) const {
    Box box = bounds();
    // The centre is the box's corner plus the radius, so the anchor is taken into account.
    return std::hypot(own.x - box.x - radius, own.y - box.y - radius) <= radius;
}

Arc::Arc(double inner, double outer, double start, double end)
    : inner(this, inner), outer(this, outer), start(this, start), end(this, end) {}
// The centre is always the object's origin; unlike the circle, the anchor has no part in it.
Box Arc::bounds() const { return {-outer, -outer, 2 * outer, 2 * outer}; }

void Arc::draw(Canvas& canvas) const {
    canvas.shape({.kind = Path::ARC, .box = bounds(), .inner = inner, .outer = outer, .start = start, .end = end},
                 fill, stroke);
}

bool Arc::hit(Point own) const {
    double far = std::hypot(own.x, own.y);
    if (far < inner || far > outer) return false;
    // Turns the usual angle so that 0 points up and it grows clockwise: a point straight to the
    // right has 90.
    double angle = std::atan2(own.x, -own.y) * 180 / std::numbers::pi;
    double from = std::min<double>(start, end), sweep = std::abs(end - start);
    // Brings the angle into 0 to 360, counted from the start, as atan2 gives negative ones too.
    // From 300 to 400 the sweep is 100; a point at 10 gives -290, then 70, and is hit. `start` may
    // also be the larger one.
    return sweep >= 360 || std::fmod(std::fmod(angle - from, 360) + 360, 360) <= sweep;
}

// ---- shapes of points

Polygon::Polygon(std::vector<Point> points) : points(this, std::move(points)) {}
Box Polygon::bounds() const { return around(points); }
bool Polygon::hit(Point own) const { return inside(points, own); }
void Polygon::draw(Canvas& canvas) const {
    canvas.shape({.kind = Path::CLOSED, .box = bounds(), .points = &points.get()}, fill, stroke);
}

Polyline::Polyline(std::vector<Point> points, Stroke line) : points(this, std::move(points)) { stroke = line; }
Box Polyline::bounds() const { return around(points); }
void Polyline::draw(Canvas& canvas) const {
    bool keep = points->size() > MANY;
    // The area is reach() and not bounds(), since the stroke goes beyond the points. Each pushKept
    // needs its pop, hence the shared flag.
    if (keep) canvas.pushKept(reach(), 0);
    canvas.shape({.kind = Path::LINES, .box = bounds(), .points = &points.get()}, {}, stroke);
    if (keep) canvas.pop();
}

// Hit within half the stroke's width of any stretch. A single point has no stretch and is never
// hit.
bool Polyline::hit(Point own) const {
    for (size_t i = 1; i < points->size(); i++)
        if (distance(own, points.get()[i - 1], points.get()[i]) <= stroke->width / 2) return true;
    return false;
}

Area::Area(std::vector<Point> points, double base) : points(this, std::move(points)), base(this, base) {}

Box Area::bounds() const {
    Box box = around(points);
    // The base belongs to the area on whichever side of the points it lies: points from 20 to 60
    // with a base of 100 give 20 to 100.
    double top = std::min<double>(box.y, base), bottom = std::max<double>(box.bottom(), base);
    return {box.x, top, box.width, bottom - top};
}

void Area::draw(Canvas& canvas) const {
    if (points->size() < 2) return;
    std::vector<Point> outline = points;
    // Closes the line into a surface: from the last point to the base, along it, and back under
    // the first point. The two extra points count towards MANY.
    outline.push_back({outline.back().x, base});
    outline.push_back({outline.front().x, base});
    bool keep = outline.size() > MANY;
    if (keep) canvas.pushKept(reach(), 0);
    canvas.shape({.kind = Path::CLOSED, .box = bounds(), .points = &outline}, fill, stroke);
    if (keep) canvas.pop();
}

// ---- bars

Bars::Bars(double width, double height, double barWidth, std::vector<Bar> bars)
    : w(this, width), h(this, height), barWidth(this, barWidth), radius(this, 0), base(this, 1),
      bars(this, std::move(bars)) {}
Box Bars::bounds() const { return anchoredBox(*this, w, h); }
void Bars::setSize(double width, double height) { w = width, h = height; }
void Bars::draw(Canvas& canvas) const { canvas.bars(*this); }

// ---- pictures

Image::Image(std::string file, double width, double height)
    : file(this, std::move(file)), w(this, width), h(this, height) {
    // Reads the member, because the parameter of the same name has been moved from. Without a
    // slash, npos + 1 is 0 and the whole name stays.
    name = this->file->substr(this->file->rfind('/') + 1);
}
Box Image::bounds() const { return anchoredBox(*this, w, h); }
void Image::setSize(double width, double height) { w = width, h = height; }

Box Image::reach() const {
    Box box = bounds(), part = pictures::painted(file);
    // The painted part comes as fractions of the box: 0.1 and 0.8 across a box from -50 with width
    // 100 give -40 and 80.
    box = {box.x + part.x * box.width, box.y + part.y * box.height, part.width * box.width,
           part.height * box.height};
    // A blur spreads beyond the picture's edge, so the box grows on every side, by 6 for a blur of
    // 2.
    double soft = 3 * blur;
    return {box.x - soft, box.y - soft, box.width + 2 * soft, box.height + 2 * soft};
}

void Image::draw(Canvas& canvas) const {
    canvas.picture(file, bounds(), {.tint = tint, .filter = int(filter.get()), .blur = blur});
}

Ref<Image> addImage(Group& parent, const std::string& file, double scale) {
    auto size = pictures::naturalSize(file);
    // A picture whose size can't be told adds nothing to the parent, and callers get an empty
    // reference to check.
    if (!size) return {};
    return parent.add<Image>(file, size->x * scale, size->y * scale);
}

Ref<Image> addImage(Group& parent, const std::string& file, double width, double height) {
    if (!pictures::naturalSize(file)) return {};
    return parent.add<Image>(file, width, height);
}

PixelImage::PixelImage(std::string file, double width, double height, Effect effect)
    : file(this, std::move(file)), w(this, width), h(this, height), a(this, 0), b(this, 0), effect(effect) {}
Box PixelImage::bounds() const { return anchoredBox(*this, w, h); }
void PixelImage::draw(Canvas& canvas) const { canvas.pixels(*this); }

// ---- sheets

Sheet::Sheet(Frames frames, double width, double height)
    : w(this, width), h(this, height), frames_(std::move(frames)) {
    if (!frames_.files.empty()) name = frames_.files[0].substr(frames_.files[0].rfind('/') + 1);
}
// A timer left running would call step() on a sheet that is gone.
Sheet::~Sheet() { cancel(timer_); }
Box Sheet::bounds() const { return anchoredBox(*this, w, h); }
void Sheet::setSize(double width, double height) { w = width, h = height; }

void Sheet::play() {
    // A second play() while it runs would start another timer and double the speed. One frame
    // alone has nothing to play.
    if (timer_ || frames_.count < 2 || frames_.perSecond <= 0) return;
    timer_ = every(1000 / frames_.perSecond, 0, [self = Ref<Sheet>(*this)](int) { self->step(); });
}

void Sheet::step() {
    show(frame_ + 1 < frames_.count ? frame_ + 1 : 0);
    // The end is reached as soon as the last frame is shown, not after its time: with 3 frames the
    // notice comes with frame 2. A looping sheet gives it in each round.
    if (frame_ + 1 < frames_.count) return;
    // Stops before the notice, so that a notice which calls play() again starts a new timer that
    // stays.
    if (!frames_.loop) pause();
    if (auto notice = onEnd) notice(); // may set another one
}

void Sheet::pause() {
    cancel(timer_);
    // play() takes any other value for a running timer and would do nothing.
    timer_ = 0;
}

void Sheet::show(int frame) {
    // The inner max keeps the range valid for a sheet without frames.
    frame = std::clamp(frame, 0, std::max(0, frames_.count - 1));
    if (frame == frame_) return;
    frame_ = frame;
    changed();
}

void Sheet::draw(Canvas& canvas) const {
    const std::vector<std::string>& files = frames_.files;
    int each = frames_.columns * frames_.rows;
    // Frames are numbered on through all files: with 4 columns and 2 rows, frame 11 is cell 3 of
    // the second file. An empty grid gives an index past the end, so nothing is drawn and nothing
    // is divided by 0.
    size_t file = each > 0 ? size_t(frame_ / each) : files.size();
    if (file >= files.size()) return;
    // From the second half of a file on, and only while playing, the following file is named along
    // with the picture. After the last file comes the first again.
    bool soon = timer_ && files.size() > 1 && frame_ % each >= each / 2;
    canvas.picture(files[file], bounds(),
                   {.frame = frame_ % each,
                    .columns = frames_.columns,
                    .rows = frames_.rows,
                    .shown = &shown_,
                    .next = soon ? &files[(file + 1) % files.size()] : nullptr});
}

} // namespace engine
