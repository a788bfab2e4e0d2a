#pragma once
#include <memory>
#include <unordered_map>
#include <vector>
#include "game/core/Engine.h"

struct ContainerEntry;

/// A first start stores hundreds of pictures and sounds, one after the other. Workers cut the next ones out of their
/// pages and decode them meanwhile.
class TravellersAhead {
public:
    TravellersAhead();
    TravellersAhead(const TravellersAhead&) = delete;
    ~TravellersAhead();

    void Add(const ContainerEntry& entry);  // in the order in which they will be stored
    void Begin();

    /// Like `TextureEncoder::CutOut`. An edited picture may be asked for twice, because its former number means it,
    /// too.
    Texture* CutOut(const Sprite* sprite);

private:
    struct Page;
    struct Place {
        std::shared_ptr<Page> page;
        size_t part;
    };
    std::vector<std::shared_ptr<Page>> pages;  // until `Begin`
    std::vector<const AudioClip*> sounds;
    std::unordered_map<const Sprite*, Place> places;
};
