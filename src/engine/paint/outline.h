// The edge of boxes with round corners, row by row: which pixels it covers, and how much of those that it cuts.
#pragma once

#include "engine/paint/list.h"

#include <algorithm>
#include <cmath>

namespace engine {

// Distances are measured from the pixels' centres, which comes as close to their true share as the eye can tell.
class Outline {
public:
    Outline(const Box& box, const std::array<double, 4>& corners) : box_(box), corners_(corners) {}

    // Of one row: between `from` and `to` every pixel is covered alike, outside `first` and `last` none is.
    struct Row {
        int first = 0, from = 0, to = 0, last = 0;
        double coverage = 0;
    };
    Row row(int y) {
        double above = y + 0.5 - box_.y, below = box_.bottom() - y - 0.5; // inside the box: positive
        Row row;
        row.coverage = std::clamp(std::min(above, below) + 0.5, 0.0, 1.0);
        if (box_.height < 1)
            row.coverage = std::max(0.0, std::min(y + 1.0, box_.bottom()) - std::max(double(y), box_.y));
        if (row.coverage <= 0) return row;
        bool upper = above < below;
        depth_ = std::min(above, below);
        left_ = corners_[upper ? 0 : 3];
        right_ = corners_[upper ? 1 : 2];
        row.first = int(std::floor(box_.x + reach(left_, 0.5)));
        row.from = int(std::ceil(box_.x + reach(left_, -0.5) - 0.001));
        row.last = int(std::ceil(box_.right() - reach(right_, 0.5)));
        row.to = int(std::floor(box_.right() - reach(right_, -0.5) + 0.001));
        row.from = std::min(row.from, row.last);
        row.to = std::max(row.to, row.from);
        return row;
    }
    double at(int x) const { // in the row that was asked for last
        double in = x + 0.5 - box_.x, out = box_.right() - x - 0.5;
        double covered = std::min(share(in, left_), share(out, right_));
        if (box_.width < 1) covered *= box_.width;
        return covered;
    }

private:
    // How far from the side the outline begins in this row, if it lay so much further out.
    double reach(double radius, double further) const {
        double rise = radius - depth_;
        if (rise <= 0) return further > 0 ? -0.5 : 0.5;
        double wide = radius + further;
        return wide > rise ? radius - std::sqrt(wide * wide - rise * rise) : radius;
    }
    double share(double in, double radius) const {
        double rise = radius - depth_, run = radius - in;
        double inside = rise > 0 && run > 0 ? radius - std::sqrt(rise * rise + run * run) : std::min(in, depth_);
        return std::clamp(inside + 0.5, 0.0, 1.0);
    }

    Box box_;
    std::array<double, 4> corners_;
    double depth_ = 0, left_ = 0, right_ = 0;
};

// The round clips that lie around a command.
class RoundClips {
public:
    RoundClips(const List& list, const Command& command) {
        if (!command.rounded) return;
        for (int i = command.clip; i >= 0; i = list.clips[size_t(i)].parent) {
            const Clip& clip = list.clips[size_t(i)];
            if (clip.hard) outlines_.emplace_back(clip.path.box, clip.path.corners);
        }
    }

    void row(int y) {
        first_ = from_ = INT_MIN, to_ = last_ = INT_MAX;
        for (Outline& outline : outlines_) {
            Outline::Row row = outline.row(y);
            first_ = std::max(first_, row.first), last_ = std::min(last_, row.last);
            from_ = std::max(from_, row.from), to_ = std::min(to_, row.to);
        }
        if (from_ > to_) from_ = to_ = last_;
    }
    double at(int x) const { // of the row that was asked for last
        double covered = 1;
        for (const Outline& outline : outlines_) covered = std::min(covered, outline.at(x));
        return covered;
    }
    // Calls `whole(first, last)` for the pixels of this piece that aren't cut, and `part(x, coverage)` for the
    // others.
    template <class Whole, class Part>
    void split(int first, int last, Whole whole, Part part) const {
        if (outlines_.empty()) return whole(first, last);
        first = std::max(first, first_), last = std::min(last, last_);
        int from = std::clamp(from_, first, std::max(first, last)),
            to = std::clamp(to_, from, std::max(from, last));
        for (int x = first; x < from; x++) part(x, at(x));
        if (from < to) whole(from, to);
        for (int x = to; x < last; x++) part(x, at(x));
    }

private:
    std::vector<Outline> outlines_;
    int first_ = INT_MIN, from_ = INT_MIN, to_ = INT_MAX, last_ = INT_MAX;
};

} // namespace engine
