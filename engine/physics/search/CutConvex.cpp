#include "engine/physics/search/CutConvex.h"
#include <algorithm>
#include "engine/physics/search/Convex.h"

namespace engine {

namespace {

using Corners = std::vector<int>;  // places in the outline, counterclockwise

/// Above 0 when the way from `a` over `b` to `c` turns left.
float TurnAt(Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

struct Cutter {
    std::vector<Vec2> outline;

    float Turn(int a, int b, int c) const { return TurnAt(outline[a], outline[b], outline[c]); }

    bool IsConvex(const Corners& piece) const {
        int count = static_cast<int>(piece.size());
        for (int i = 0; i < count; ++i)
            if (Turn(piece[i], piece[(i + 1) % count], piece[(i + 2) % count]) < 0) return false;
        return true;
    }

    bool IsEar(const Corners& rest, int at) const {
        int count = static_cast<int>(rest.size()), before = rest[(at + count - 1) % count], tip = rest[at],
            after = rest[(at + 1) % count];
        if (Turn(before, tip, after) <= 0) return false;
        for (int other : rest) {
            Vec2 place = outline[other];
            if (place == outline[before] || place == outline[tip] || place == outline[after]) continue;
            if (TurnAt(outline[before], outline[tip], place) >= 0 && TurnAt(outline[tip], outline[after], place) >= 0 &&
                TurnAt(outline[after], outline[before], place) >= 0)
                return false;
        }
        return true;
    }

    std::vector<Corners> Triangles() const {
        std::vector<Corners> triangles;
        Corners rest;
        for (int i = 0; i < static_cast<int>(outline.size()); ++i) rest.push_back(i);
        while (rest.size() >= 3) {
            int count = static_cast<int>(rest.size()), ear = 0;
            while (ear < count && !IsEar(rest, ear)) ++ear;
            if (ear == count) ear = 0;  // only when the outline crosses or touches itself
            Corners triangle{rest[(ear + count - 1) % count], rest[ear], rest[(ear + 1) % count]};
            if (Turn(triangle[0], triangle[1], triangle[2]) > 0) triangles.push_back(triangle);
            rest.erase(rest.begin() + ear);
        }
        return triangles;
    }

    /// Joins two pieces along a common side, when the result is still a piece.
    bool Join(Corners& a, const Corners& b) const {
        int countA = static_cast<int>(a.size()), countB = static_cast<int>(b.size());
        if (countA + countB - 2 > Convex::MaxCorners) return false;
        for (int i = 0; i < countA; ++i)
            for (int j = 0; j < countB; ++j) {
                if (a[i] != b[(j + 1) % countB] || a[(i + 1) % countA] != b[j]) continue;
                Corners joined;
                for (int k = 1; k <= countA; ++k) joined.push_back(a[(i + k) % countA]);
                for (int k = 2; k < countB; ++k) joined.push_back(b[(j + k) % countB]);
                if (!IsConvex(joined)) return false;
                a = std::move(joined);
                return true;
            }
        return false;
    }

    std::vector<Corners> Pieces() const {
        std::vector<Corners> pieces = Triangles();
        for (size_t i = 0; i < pieces.size(); ++i)
            for (size_t j = i + 1; j < pieces.size();) {
                if (Join(pieces[i], pieces[j])) {
                    pieces.erase(pieces.begin() + static_cast<ptrdiff_t>(j));
                    j = i + 1;
                } else ++j;
            }
        return pieces;
    }
};

}

std::vector<std::vector<Vec2>> CutConvex(std::span<const Vec2> outline) {
    Cutter cutter;
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        if (!std::isfinite(outline[i].x + outline[i].y)) return {};
        area += TurnAt(outline[0], outline[i], outline[(i + 1) % outline.size()]);
        if (outline[i] != outline[(i + 1) % outline.size()]) cutter.outline.push_back(outline[i]);
    }
    if (area < 0) std::reverse(cutter.outline.begin(), cutter.outline.end());

    std::vector<std::vector<Vec2>> cut;
    for (const Corners& piece : cutter.Pieces()) {
        std::vector<Vec2>& corners = cut.emplace_back();
        for (int corner : piece) corners.push_back(cutter.outline[corner]);
    }
    return cut;
}

}
