#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// Pixels as they come from the drawing library: colours multiplied by their alpha, first row on top.
struct Image {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    /// The part that is not empty.
    struct Area {
        int x, y, width, height;
    };
    Area Ink() const;
    Image Cut(Area area) const;
    void Paste(const Image& other, int x, int y);
    uint32_t Hash() const;  // of what it shows
    /// Its parts with more ink than that: each row as four hexadecimal digits.
    std::string PartsWithInk(double ink) const;
    /// Repeats the edge of a pasted picture that fills its rectangle, such as a wall. Without it, scaled
    /// neighbours would show a fine line between them.
    void Extend(const Image& pasted, int x, int y);
    std::string Png() const;  // as such a file holds it
};
