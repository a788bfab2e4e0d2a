#include "game/serialization/assets/TravellersAhead.h"
#include <exception>
#include <mutex>
#include "engine/audio/AudioClip.h"
#include "engine/core/Type.h"
#include "engine/core/math/PixelBox.h"
#include "engine/device/Files.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/files/Png.h"
#include "engine/scene/Assets.h"
#include "engine/scene/tasks/Workers.h"
#include "game/serialization/assets/AssetEncoders.h"
#include "game/serialization/assets/ResourcesContainer.h"

/// Its pictures are cut out by a worker, or by the game when it needs them before their turn.
struct TravellersAhead::Page {
    const Texture* texture;
    const std::string file;
    std::vector<engine::PixelBox> boxes;
    std::vector<engine::Bytes> parts;
    std::once_flag once;

    explicit Page(const Texture& texture) : texture(&texture), file(texture.File()) {}

    void Finish() {
        std::call_once(once, [this] {
            try {
                parts = engine::Png::ReadParts(engine::Files::ReadAll(file), boxes);
            } catch (const std::exception&) {
                parts.clear();  // whoever reads the whole page instead will say what is wrong with it
            }
        });
    }
};

TravellersAhead::TravellersAhead() = default;
TravellersAhead::~TravellersAhead() = default;

void TravellersAhead::Add(const ContainerEntry& entry) {
    if (!entry.Travels) return;
    if (entry.Type == TypeOf<AudioClip>().fullName)
        if (const AudioClip* clip = engine::Assets::Load<AudioClip>(entry.Asset)) sounds.push_back(clip);
    if (entry.Type != TypeOf<Texture>().fullName) return;
    const Sprite* sprite = engine::Assets::Load<Sprite>(entry.Asset);
    const Texture* texture = sprite ? sprite->texture.Get() : nullptr;
    if (!texture || texture->File().empty() || places.contains(sprite)) return;
    if (pages.empty() || pages.back()->texture != texture) pages.push_back(std::make_shared<Page>(*texture));
    places[sprite] = {pages.back(), pages.back()->boxes.size()};
    pages.back()->boxes.push_back(engine::PixelBox::Around(sprite->rectangle));
}

void TravellersAhead::Begin() {
    for (std::shared_ptr<Page>& page : pages) engine::Workers::Run([page = std::move(page)] { page->Finish(); });
    for (const AudioClip* clip : sounds) clip->ReadAhead();
    pages.clear();
    sounds.clear();
}

Texture* TravellersAhead::CutOut(const Sprite* sprite) {
    const auto found = places.find(sprite);
    if (found == places.end()) return TextureEncoder::CutOut(sprite);
    const auto& [page, part] = found->second;
    page->Finish();
    if (page->parts.empty()) return TextureEncoder::CutOut(sprite);
    const engine::PixelBox& box = page->boxes[part];
    return Texture::Create(sprite->name, box.Width(), box.Height(), PixelFormat::Bytes, false, page->parts[part]);
}
