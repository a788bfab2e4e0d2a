#pragma once
#include <map>
#include <mutex>
#include <string>
#include <vector>

/// The installed set of icons: one big file of SVG pieces, read when the first icon is asked for.
class IconSet {
public:
    explicit IconSet(std::string path) : path(std::move(path)) {}

    /// Everything the icon draws, or only some of its shapes, counted from 0 in drawing order.
    /// `colours` replaces colours as they are written in the set. Of a `clip`, a path, only the inside is drawn.
    std::string Drawing(const std::string& name, const std::vector<int>& shapes = {},
                        const std::map<std::string, std::string>& colours = {}, const std::string& clip = {}) const;

private:
    std::string path;
    mutable std::mutex reading;
    mutable std::map<std::string, std::string, std::less<>> bodies;

    void ReadOnce() const;
};
