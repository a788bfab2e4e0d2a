#include "game/characters/pets/ZDEPetDataHolder.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/kit/Lists.h"
#include "game/kit/Voice.h"

using PetPoses = ZDEPetDataHolder::PositionInfos;

bool PetPoses::StateSave::IsFor(const ZDEPetController& pet) const {
    return charType == pet.bodyType && charState == pet.charState();
}

void PetPoses::LoadData(ZDEPetController& target) const {
    auto pose = std::ranges::find_if(allStates, [&](const StateSave& state) { return state.IsFor(target); });
    if (pose != allStates.end()) Pose::Apply(target, pose->data);
}

void PetPoses::SetData(const ZDEPetController& target) {
    auto old = std::ranges::find_if(allStates, [&](const StateSave& state) { return state.IsFor(target); });
    if (old != allStates.end()) allStates.erase(old);
    allStates.push_back({target.bodyType, target.charState(), Pose::Capture(target)});
}

Ref<ZDEPetDataHolder> ZDEPetDataHolder::InstanceOrAsset() {
    return Instance() ? Instance() : Assets::Load<ZDEPetDataHolder>("ZDEPetDataHolder");
}

void ZDEPetDataHolder::GetData(ZDEPetController* contr, bool updatePolygonColliders) {
    positionInfos.LoadData(*contr);
    if (ZDHovering* mouth = contr->socketData.mouth)
        mouth->SetLocalPosition(mouth->LocalPosition() + contr->mouthOffset);
    if (ZDSocket* hat = contr->socketData.hat) hat->SetLocalPosition(hat->LocalPosition() + contr->hatOffset);
    if (updatePolygonColliders) LoadSprites(contr);
}

void ZDEPetDataHolder::LoadSprites(ZDEPetController* contr) {
    auto entry = std::ranges::find(statesSprites, contr->bodyType, &SpritesSave::charType);
    Ref<PolygonCollider> outline = As<PolygonCollider>(contr->DraggableObject()->Physics()->DraggableCollider());
    if (entry == statesSprites.end() || !outline || contr->charState() == CharState::None) return;
    outline->SetPaths({contr->charState() == CharState::Sitting ? entry->sittingPoints : entry->standingPoints});
}

const ZDEPetDataHolder::PetSettings* ZDEPetDataHolder::GetPetSettings(const ZDEPetController* pc) const {
    auto found = std::ranges::find(settings, pc->bodyType, &PetSettings::bodyType);
    return found == settings.end() ? nullptr : &*found;
}

Ref<ZDAudioController> ZDEPetDataHolder::PlayPickupSound(ZDEPetController* pc) {
    const PetSettings* kind = GetPetSettings(pc);
    Ref<AudioClip> clip = kind ? Kit::AnyOf(kind->tapSounds) : nullptr;
    Ref<ZDSoundManager> sounds = ZDSoundManager::Instance();
    return clip && sounds ? sounds->Play(clip, 1, pc->Place()) : nullptr;
}

Ref<ZDAudioController> ZDEPetDataHolder::PlaySoundInHand(ZDEPetController* pc) {
    const PetSettings* kind = GetPetSettings(pc);
    if (!kind) return nullptr;
    Kit::Voice voice;
    voice.Loop(*pc, kind->handSound);
    return voice.Prepare(*pc, kind->handSound);
}

void ZDEPetDataHolder::AddSpriteRendererToList(std::vector<Ref<SpriteRenderer>>& list, SpriteRenderer* renderer) {
    if (renderer && renderer->sprite && renderer->IsEnabled()) list.push_back(renderer);
}

void ZDEPetDataHolder::PetSettings::Describe(TypeBuilder<PetSettings>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetDataHolder+PetSettings");
    type.Field("bodyType", &PetSettings::bodyType);
    type.Field("handSound", &PetSettings::handSound);
    type.Field("tapSounds", &PetSettings::tapSounds);
}
template struct Registered<ZDEPetDataHolder::PetSettings>;

void ZDEPetDataHolder::SpritesSave::Describe(TypeBuilder<SpritesSave>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetDataHolder+SpritesSave");
    type.Field("charType", &SpritesSave::charType);
    type.Field("sittingPoints", &SpritesSave::sittingPoints);
    type.Field("standingPoints", &SpritesSave::standingPoints);
    type.Field("scale", &SpritesSave::scale);
}
template struct Registered<ZDEPetDataHolder::SpritesSave>;

void PetPoses::StateSave::Describe(TypeBuilder<StateSave>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetDataHolder+PositionInfos+StateSave");
    type.Field("charType", &StateSave::charType);
    type.Field("charState", &StateSave::charState);
    type.Field("data", &StateSave::data);
}
template struct Registered<PetPoses::StateSave>;

void PetPoses::Describe(TypeBuilder<PositionInfos>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPetDataHolder+PositionInfos");
    type.Field("allStates", &PositionInfos::allStates);
}
template struct Registered<PetPoses>;

void ZDEPetDataHolder::Describe(TypeBuilder<ZDEPetDataHolder>& type) {
    using Self = ZDEPetDataHolder;
    type.Name("Game", "Zandrel.Extensions.ZDEPetDataHolder");
    type.Base<Asset, IManager>();
    type.NeverSaved();
    type.Field("positionInfos", &Self::positionInfos);
    type.Field("statesSprites", &Self::statesSprites);
    type.Field("colorPalette", &Self::colorPalette);
    type.Field("settings", &Self::settings);
    type.Field("soundInHandDuration", &Self::soundInHandDuration);
    type.Field("ignoreColliderUpdate", &Self::ignoreColliderUpdate);
}
template struct Registered<ZDEPetDataHolder>;
