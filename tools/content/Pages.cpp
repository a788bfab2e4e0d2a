#include "tools/content/Pages.h"
#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>
#include "engine/render/PictureParts.h"
#include "tools/content/WholeFile.h"

namespace {

constexpr int Gap = 4;  // so that neighbours never bleed into each other
constexpr int Rim = 1;  // so that a picture at the edge of a page looks as it would anywhere else

struct PageLayout {
    struct Place {
        const Picture* picture;
        int x, y;
    };
    std::vector<Place> places;
    std::vector<const Picture*> leftOver;
    int width = 0, height = 0;

    /// Each picture goes as high up as it can, below those that are placed.
    PageLayout(const std::vector<const Picture*>& pictures, int widthLimit) {
        std::vector<int> depths(size_t(widthLimit + Gap));  // how far down each column is taken
        for (const Picture* picture : pictures) {
            const Image& image = picture->image;
            std::optional<Place> best;
            for (int x = 0; x + image.width <= widthLimit; ++x) {
                if (x > 0 && depths[x] == depths[x - 1]) continue;
                const int y = *std::max_element(&depths[x], &depths[x] + image.width + Gap);
                if (y + image.height <= Picture::LargestSide && (!best || y < best->y)) best = {picture, x, y};
            }
            if (!best) {
                leftOver.push_back(picture);
                continue;
            }
            std::fill_n(&depths[best->x], image.width + Gap, best->y + image.height + Gap);
            width = std::max(width, best->x + image.width);
            height = std::max(height, best->y + image.height);
            places.push_back(*best);
        }
    }

    auto Cost() const { return std::pair(leftOver.size(), width * height); }
};

/// A page costs memory by its area, so several widths are tried.
PageLayout SmallestLayout(const std::vector<const Picture*>& pictures) {
    int widest = 0;
    for (const Picture* picture : pictures) widest = std::max(widest, picture->image.width);
    PageLayout best(pictures, Picture::LargestSide);
    for (int width = widest; width < Picture::LargestSide; width += 128)
        if (PageLayout layout(pictures, width); layout.Cost() < best.Cost()) best = std::move(layout);
    return best;
}

}

void WritePages(const std::string& name, const std::vector<Picture>& pictures, const std::filesystem::path& folder) {
    std::vector<const Picture*> waiting;
    for (const Picture& picture : pictures) waiting.push_back(&picture);
    std::ranges::stable_sort(waiting, std::greater(), [](const Picture* picture) { return picture->image.height; });
    nlohmann::json table;
    for (int number = 1; !waiting.empty(); ++number) {
        const std::string pageName = number == 1 ? name : name + "." + std::to_string(number);
        const PageLayout layout = SmallestLayout(waiting);
        Image page(layout.width + 2 * Rim, layout.height + 2 * Rim);
        for (auto [picture, x, y] : layout.places) {
            const Image& image = picture->image;
            x += Rim;
            y += Rim;
            page.Paste(image, x, y);
            page.Extend(image, x, y);
            table[picture->name] = {{"texture", pageName},
                                    {"rectangle", {x, page.height - y - image.height, image.width, image.height}},
                                    {"pivot", {picture->pivotX, picture->pivotY}},
                                    {"pixelsPerUnit", Picture::PixelsPerUnit},
                                    {"opaque", image.PartsWithInk(engine::OpaqueInk)},
                                    {"shown", image.PartsWithInk(engine::LeastInk)},
                                    {"hash", image.Hash()}};
        }
        WriteFile(folder / (pageName + ".png"), page.Png());
        waiting = layout.leftOver;
    }
    WriteFile(folder / "sprites.json", table.dump());
}
