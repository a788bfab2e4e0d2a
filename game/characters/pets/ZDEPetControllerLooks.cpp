#include <algorithm>
#include <array>
#include "engine/core/Random.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/care/Foam.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/pets/ZDEPetDataHolder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

namespace {
constexpr size_t PatternLayer = 1;
constexpr int DirtOrder = 50, HamsterDirtOrder = 15, HeadFoamOrder = 1021;
constexpr float SmallPetFoam = 0.3f;
}

// ---- eyes

void ZDEPetController::OpenEyes() {
    if (_charState != CharState::Sleeping && !lockEyesState) visualData.OpenEyes();
    CallLater(&ZDEPetController::Blink, static_cast<float>(Chance().Between(5, 9)));
}

/// Of those whom nobody sees, each blink would sort the pictures of all rooms anew.
void ZDEPetController::Blink() {
    if (DraggableObject()->IsVisibleByCamera()) CloseEyes();
    else OpenEyes();
}

void ZDEPetController::CloseEyes() {
    if (!lockEyesState) visualData.CloseEyes();
    CallLater(&ZDEPetController::OpenEyes, 0.2f);
}

void ZDEPetController::OpenCharacterEyes(bool lock) {
    CancelBlink();
    OpenEyes();
    lockEyesState = lock;
}

void ZDEPetController::CloseCharacterEyes(bool lock) {
    CancelBlink();
    CloseEyes();
    lockEyesState = lock;
}

void ZDEPetController::CancelBlink() {
    CancelCalls(&ZDEPetController::OpenEyes);
    CancelCalls(&ZDEPetController::Blink);
}

// ---- dirt

void ZDEPetController::SetDirtPatterns() {
    Ref<SpriteRenderer> coat = Kit::At(visualData.bodyRenderers, 0);
    if (!standDirtPattern || !coat) return;
    isMuddy = true;
    if (!_dirtPatterns) {
        _dirtPatterns = &SceneObject::Create("DirtGO", &visualData.bodyTransform->Owner());
        Kit::NeverSave(_dirtPatterns);
        _dirtPatterns->Place().SetPosition(coat->Place().Position());
        _dirtPatterns->Add<SpriteRenderer>().sharedMaterial = coat->sharedMaterial;
        ZDUtilities::QuickSort(&_dirtPatterns->Add<SortingGroup>(),
                               bodyType == PetBodyType::Hamster ? HamsterDirtOrder : DirtOrder);
    }
    if (Ref<Sprite> dirt = _charState == CharState::Sitting ? sitDirtPattern : standDirtPattern)
        _dirtPatterns->Get<SpriteRenderer>()->sprite = dirt;
}

void ZDEPetController::ResetDirtPatterns() {
    isMuddy = false;
    Ref<SceneObject> dirt = std::exchange(_dirtPatterns, nullptr);
    if (!dirt) return;
    dirt->SetActive(false);
    Destroy(dirt);
}

// ---- foam

bool ZDEPetController::IsDressed() const {
    const std::array clothes{socketData.hat, socketData.outfit};
    return std::ranges::any_of(
        clothes, [](const auto& place) { return place && place->Owner().template Below<ZDDraggableObject>(); });
}

bool ZDEPetController::hasShampooPS() const { return Foam::IsOn(Kit::At(visualData.bodyRenderers, 0)); }

void ZDEPetController::addShampoo(SceneObject* bubbles, AudioClip* bubbleSound, float resetAfter) {
    Ref<SpriteRenderer> coat = Kit::At(visualData.bodyRenderers, 0), head = Kit::At(visualData.headRenderers, 0);
    if (!bubbles || !coat || !head) return;
    _headBubble = &Foam::PutOn(*head, *bubbles);
    if (Ref<SortingGroup> group = _headBubble->Get<SortingGroup>()) group->sortingOrder = HeadFoamOrder;

    SceneObject& foam = Foam::PutOn(*coat, *bubbles);
    if (Ref<ParticleSystem> effect = foam.Below<ParticleSystem>()) {
        resetAfter = std::min(resetAfter, effect->duration);
        if (coat->sprite) {
            effect->shape = ParticleShape::Mesh;
            effect->mesh = ZDUtilities::SpriteToMesh(*coat->sprite);
            AssetMemory::DestroyWhenUnused(*effect->mesh);
        }
    }
    if (bodyType == PetBodyType::Dog) foam.Place().SetPosition({DOG_SHAMPOO_OFFSET_X, DOG_HAMPOO_OFFSET_Y, 0});
    if (bodyType == PetBodyType::Cat) foam.Place().SetPosition({CAT_SHAMPOO_OFFSET_X, CAT_SHAMPOO_OFFSET_Y, 0});
    if (bodyType == PetBodyType::Hamster || bodyType == PetBodyType::Bird)
        for (SceneObject* each : {&foam, _headBubble.Get()}) each->Place().SetScale(Vec3{1, 1, 1} * SmallPetFoam);

    _shampooAudio.Loop(*coat, bubbleSound);
    CallLater(&ZDEPetController::removeShampooPS, resetAfter);
}

// All of it: the timer of a second helping is cancelled here as well.
void ZDEPetController::removeShampooPS() {
    CancelCalls(&ZDEPetController::removeShampooPS);
    if (Foam::RemoveFrom(Kit::At(visualData.bodyRenderers, 0))) ResetDirtPatterns();
    Destroy(std::exchange(_headBubble, nullptr));
    Foam::RemoveFrom(Kit::At(visualData.headRenderers, 0));
    _shampooAudio.Stop();
}

void ZDEPetController::SortHatAndMask(ZDEHat*, ZDEMask*) { removeShampooPS(); }

void ZDEPetController::ForceUpdateSprites() {
    BecomeAnew(_charState);
    removeShampooPS();
}

// ---- patterns and dye

bool ZDEPetController::ApplyPatterns(Sprite* sitPattern, Sprite* standPattern) {
    const auto apply = [](std::vector<Ref<Sprite>>& layers, Sprite* pattern) {
        return layers.size() > PatternLayer && std::exchange(layers[PatternLayer], pattern) != pattern;
    };
    const bool sits = apply(visualData.sitSprites, sitPattern), stands = apply(visualData.standSprites, standPattern);
    return sits || stands;
}

void ZDEPetController::ResetPatterns() { ApplyPatterns(nullptr, nullptr); }

std::vector<Ref<SpriteRenderer>> ZDEPetController::RenderersOfLayer(int patternIndex) const {
    std::vector<Ref<SpriteRenderer>> renderers;
    for (const auto* part : {&visualData.bodyRenderers, &visualData.headRenderers})
        if (Ref<SpriteRenderer> renderer = Kit::At(*part, patternIndex)) renderers.push_back(renderer);
    return renderers;
}

void ZDEPetController::Dye(int patternIndex, int paletteIndex) {
    Ref<ZDEPetDataHolder> data = ZDEPetDataHolder::InstanceOrAsset();
    if (patternIndex < 0 || !data || !Kit::Has(data->colorPalette, paletteIndex)) return;
    for (const Ref<SpriteRenderer>& renderer : RenderersOfLayer(patternIndex))
        renderer->color = Kit::At(data->colorPalette, paletteIndex);
    fadedLayers.erase(patternIndex);
    OnChangeColor.Raise(this);
}

void ZDEPetController::UnDye(int patternIndex, bool lerp) {
    if (!Kit::Has(colorShades, patternIndex)) return;
    Color shade = Kit::At(colorShades, patternIndex);
    if (lerp && !fadedLayers.insert(patternIndex).second) return;  // on its way, or there already
    for (const Ref<SpriteRenderer>& renderer : RenderersOfLayer(patternIndex)) {
        if (lerp) StartRoutine(LerpColor(renderer, renderer->color, shade));
        else renderer->color = shade;
    }
}

void ZDEPetController::ResetDye(bool lerp) {
    for (int layer = 0; layer < Kit::Count(colorShades); ++layer) UnDye(layer, lerp);
}

// A save would keep a colour half-way.
void ZDEPetController::EndFades() {
    for (int layer : std::exchange(fadedLayers, {})) UnDye(layer, false);
}

// Each step goes a larger share of the way that is left.
Routine ZDEPetController::LerpColor(Ref<SpriteRenderer> renderer, Color start, Color end) {
    constexpr int steps = 150;
    Color color = start;
    for (int step = 0; step < steps && renderer; ++step) {
        color = color + (end - color) * (static_cast<float>(step) / steps);
        renderer->color = color;
        co_await Seconds(0.02f);
        if (renderer && renderer->color != color) co_return;  // dyed anew meanwhile
    }
}
