#include "tools/content/Pages.h"
#include <algorithm>
#include <future>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include "tools/content/WholeFile.h"

namespace {

constexpr int LargestPage = 4096;  // what every phone of the last ten years can show
constexpr int Gap = 4;             // so that neighbours never bleed into each other

struct Place {
    int page, x, y;
};

/// Rows from top to bottom, the highest pictures first.
std::vector<Place> Pack(const std::vector<Picture>& pictures, int width, std::vector<int>& heights) {
    std::vector<size_t> order(pictures.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = i;
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return pictures[i].image.height; });
    std::vector<Place> places(pictures.size());
    int x = 0, y = 0, row = 0;
    heights.assign(1, 0);
    for (size_t i : order) {
        const Image& image = pictures[i].image;
        if (x + image.width > width) x = 0, y += row, row = 0;
        if (y + image.height > LargestPage) x = y = row = 0, heights.push_back(0);
        places[i] = {int(heights.size()) - 1, x, y};
        row = std::max(row, image.height + Gap);
        heights.back() = std::max(heights.back(), y + image.height);
        x += image.width + Gap;
    }
    return places;
}

}

void WritePages(const Pictures& pictures, const std::string& folder) {
    nlohmann::ordered_json table;
    std::vector<std::future<void>> written;
    for (auto& [name, list] : pictures.pages) {
        int width = 1024;
        for (const Picture& picture : list) {
            width = std::max(width, picture.image.width);
            if (std::max(width, picture.image.height) > LargestPage)
                throw std::runtime_error("the picture " + picture.name + " is too large");
        }
        std::vector<int> heights;
        std::vector<Place> places = Pack(list, width, heights);
        for (int page = 0; page < int(heights.size()); ++page) {
            std::string pageName = page ? name + std::to_string(page + 1) : name;
            Image image(width, heights[page]);
            for (size_t i = 0; i < list.size(); ++i) {
                const Picture& picture = list[i];
                if (places[i].page != page) continue;
                image.Paste(picture.image, places[i].x, places[i].y);
                image.Extend(picture.image, places[i].x, places[i].y);
                table[picture.name] = {{"texture", pageName},
                                       {"rectangle",
                                        {places[i].x, image.height - places[i].y - picture.image.height,
                                         picture.image.width, picture.image.height}},
                                       {"pivot", {picture.pivotX, picture.pivotY}},
                                       {"pixelsPerUnit", Pictures::PixelsPerUnit},
                                       {"hash", picture.image.Hash()}};
            }
            written.push_back(
                std::async(std::launch::async, [image = std::move(image), path = folder + "/" + pageName + ".png"] {
                    WriteFile(path, image.Png());
                }));
        }
    }
    for (auto& page : written) page.get();
    std::string lines;
    for (auto& [name, sprite] : table.items())
        lines += (lines.empty() ? "" : ",\n") + nlohmann::json(name).dump() + ": " + sprite.dump();
    WriteFile(folder + "/sprites.json", "{\n" + lines + "\n}\n");
}
