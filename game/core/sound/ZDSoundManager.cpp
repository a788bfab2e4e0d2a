#include "game/core/sound/ZDSoundManager.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/world/ZDGameManager.h"

void ZDSoundManager::HandleAwake() {
    controllers.clear();
    lockZToCamera.clear();
    ManagerSingleton::HandleAwake();
}

void ZDSoundManager::HandleLateUpdate() {
    HearOnlyThisRoom();
    auto bounds = ZDCameraBounds::Instance();
    std::erase_if(lockZToCamera, [](const Ref<ZDAudioController>& voice) { return !voice; });
    for (const Ref<ZDAudioController>& voice : lockZToCamera)
        if (bounds && voice->WorldPositionZ() != bounds->WorldPositionZ())
            voice->SetWorldPositionZ(bounds->WorldPositionZ());
}

Ref<AudioListener> ZDSoundManager::Listener() {
    if (!listener) listener = Scenes::First<AudioListener>(Where::Loaded, Inactive::Skip);
    auto game = ZDGameManager::Instance();
    if (!listener && game && game->gameCamera) listener = &game->gameCamera->Owner().Add<AudioListener>();
    return listener;
}

// Sounds carry further than rooms lie apart.
void ZDSoundManager::HearOnlyThisRoom() {
    constexpr float overhang = 1;  // of things at the very end of the room
    auto cameras = ZDCameraManager::Instance();
    const RoomInformations* room = cameras ? cameras->CurrentRoom() : nullptr;
    if (!room || !Listener()) return;
    listener->leftWall = room->leftLimit - overhang;
    listener->rightWall = room->rightLimit + overhang;
}

// ---- voices

Ref<ZDAudioController> ZDSoundManager::FreeVoice(AudioClip& clip) {
    auto& voices = controllers[clip.Id()];
    std::erase_if(voices, [](const Ref<ZDAudioController>& voice) { return !voice; });
    for (const Ref<ZDAudioController>& voice : voices)
        if (!voice->IsPlaying()) {
            voice->SetPitch(1);  // not all who play a sound name one
            return voice;
        }
    return voices.emplace_back(CreateVoice(clip));
}

Ref<ZDAudioController> ZDSoundManager::CreateVoice(AudioClip& clip) {
    SceneObject& game = ZDGameManager::Instance()->Owner();
    if (!instanceExample) {
        instanceExample = &SceneObject::Create("instanceExample", &game);
        instanceExample->Add<AudioSource>().dopplerLevel = 0;
        instanceExample->Add<ZDAudioController>();
    }
    SceneObject& object = Copy(*instanceExample, &game);
    object.name = "sound_" + clip.name;
    object.Get<AudioSource>()->SetClip(&clip);
    return object.Get<ZDAudioController>();
}

// Heard from where the target is, in x and y only.
void ZDSoundManager::Follow(ZDAudioController& voice, Transform* target, float distance, float maxDistance) {
    voice.SetIs3D(true);
    voice.SetMaxDistance(maxDistance);
    voice.SetRolloff(2);
    voice.Place().SetParent(target);
    voice.Place().SetPosition({});
    if (Ref<AudioListener> ears = Listener()) voice.SetWorldPositionZ(ears->Place().WorldPosition().z);
    voice.SetDistance(distance);
}

Ref<ZDAudioController> ZDSoundManager::Play(AudioClip* clip, float volume, float delay, bool loop, bool is3D,
                                            Transform* target, bool fadeIn, bool fadeOut, float distance) {
    if (!clip) return nullptr;
    Ref<ZDAudioController> voice = FreeVoice(*clip);
    voice->SetParent(&ZDGameManager::Instance()->Place());
    voice->SetIs3D(is3D);
    if (is3D && target) {
        Follow(*voice, target, distance, 30);
        voice->SetSpread(0.25f);
    }
    voice->SetLoop(loop);
    voice->SetVolume(volume);
    if (fadeIn == fadeOut) voice->Play(delay);
    else if (fadeIn) voice->FadeIn();
    else voice->FadeOut();
    return voice;
}

Ref<ZDAudioController> ZDSoundManager::Get(AudioClip* clip, float volume, float, bool loop, bool is3D,
                                           Transform* target, float distance) {
    if (!clip) return nullptr;
    Ref<ZDAudioController> voice = FreeVoice(*clip);
    voice->SetParent(&ZDGameManager::Instance()->Place());
    if (is3D && target) Follow(*voice, target, distance, 25);
    voice->SetLoop(loop);
    voice->SetVolume(volume);
    return voice;
}

Ref<ZDAudioController> ZDSoundManager::AllocForCustomUse(AudioClip* clip, bool lockController, bool is3D,
                                                         Transform* target) {
    if (!clip) return nullptr;
    Ref<ZDAudioController> voice = FreeVoice(*clip);
    if (lockController) std::erase(controllers[clip->Id()], voice);
    if (is3D) Follow(*voice, target, 1, 25);
    return voice;
}

bool ZDSoundManager::IsControllerWithIDPlaying(AudioClip* clip, int32_t playID) {
    if (!clip) return false;
    for (const Ref<ZDAudioController>& voice : controllers[clip->Id()])
        if (voice && voice->PlayID() == playID) return voice->IsPlaying();
    return false;
}

void ZDSoundManager::StopControllerWithIDPlaying(AudioClip* clip, int32_t playID) {
    if (!clip) return;
    for (const Ref<ZDAudioController>& voice : controllers[clip->Id()])
        if (voice && voice->PlayID() == playID && voice->IsPlaying()) voice->Stop();
}

// ---- the tables

const ZDSoundManager::DropData* ZDSoundManager::GetDropData(GeneralDropSoundClipsType type) const {
    auto found =
        std::find_if(dropSounds.begin(), dropSounds.end(), [&](const DropData& entry) { return entry.type == type; });
    return found == dropSounds.end() ? nullptr : &*found;
}

const ZDSoundManager::SoundData* ZDSoundManager::GetFoodSoundData(const std::vector<SoundData>& sounds,
                                                                  std::string_view name) {
    std::vector<const SoundData*> fitting;
    for (const SoundData& entry : sounds)
        if (entry.name == name) fitting.push_back(&entry);
    return fitting.empty() ? nullptr
                           : fitting[static_cast<size_t>(Chance().Below(0, static_cast<int>(fitting.size())))];
}

Ref<ZDAudioController> ZDSoundManager::Play(GeneralConsumingSound type, float volume, float delay, bool loop, bool is3D,
                                            Transform* target, bool fadeIn, bool fadeOut, float distance) {
    static constexpr std::string_view names[] = {"Default", "Bite", "Drink", "Custom"};
    const SoundData* entry = GetFoodSoundData(consumingSounds, names[static_cast<size_t>(type)]);
    return entry ? Play(entry->audio, volume < 0 ? entry->volume : volume, delay, loop, is3D, target, fadeIn, fadeOut,
                        distance)
                 : nullptr;
}

Ref<ZDAudioController> ZDSoundManager::Play(GeneralDropSoundClipsType type, float volume, float delay, bool loop,
                                            bool is3D, Transform* target, bool fadeIn, bool fadeOut, float distance) {
    const DropData* entry = GetDropData(type);
    return entry ? Play(entry->clip, volume < 0 ? entry->volume : volume, delay, loop, is3D, target, fadeIn, fadeOut,
                        distance)
                 : nullptr;
}

void ZDSoundManager::PlayGiftSound(std::string_view soundName) {
    auto entry = std::find_if(giftSounds.begin(), giftSounds.end(),
                              [&](const SoundData& sound) { return sound.name == soundName; });
    if (entry == giftSounds.end()) return;
    if (Ref<ZDAudioController> voice = Play(entry->audio, entry->volume)) voice->SetIs3D(false);
}

void ZDSoundManager::PlayMainSound(Object*) {
    ZDGameManager::Instance()->eventsDispatcher.RemoveTimedEvent(this, &ZDSoundManager::PlayMainSound);
    ZDCameraManager::Instance()->SendRoomChangedEvent();
}

// ---- descriptions

void ZDSoundManager::DropData::Describe(TypeBuilder<DropData>& type) {
    type.Name("Game", "Zandrel.Core.ZDSoundManager+DropData");
    type.Field("type", &DropData::type);
    type.Field("clip", &DropData::clip);
    type.Field("volume", &DropData::volume);
}
template struct Registered<ZDSoundManager::DropData>;

void ZDSoundManager::SoundData::Describe(TypeBuilder<SoundData>& type) {
    type.Name("Game", "Zandrel.Core.ZDSoundManager+SoundData");
    type.Field("name", &SoundData::name);
    type.Field("audio", &SoundData::audio);
    type.Field("volume", &SoundData::volume);
}
template struct Registered<ZDSoundManager::SoundData>;

void Describe(TypeBuilder<GeneralDropSoundClipsType>& type) {
    type.Name("Game", "Zandrel.Core.ZDSoundManager+GeneralDropSoundClipsType");
    using enum GeneralDropSoundClipsType;
    type.Choice("Default", Default);
    type.Choice("Glass", Glass);
    type.Choice("Heavy", Heavy);
    type.Choice("Wood", Wood);
    type.Choice("Clothes", Clothes);
    type.Choice("Paper", Paper);
    type.Choice("Foods", Foods);
    type.Choice("Plastic", Plastic);
    type.Choice("NecklaceEasymetal", NecklaceEasymetal);
    type.Choice("Metal", Metal);
    type.Choice("None", None);
    type.Choice("Diamond", Diamond);
    type.Choice("LightMetal", LightMetal);
    type.Choice("Ball", Ball);
    type.Choice("Bandage", Bandage);
}
template struct Registered<GeneralDropSoundClipsType>;

void Describe(TypeBuilder<GeneralConsumingSound>& type) {
    type.Name("Game", "Zandrel.Core.ZDSoundManager+GeneralConsumingSound");
    type.Choice("Default", GeneralConsumingSound::Default);
    type.Choice("Bite", GeneralConsumingSound::Bite);
    type.Choice("Drink", GeneralConsumingSound::Drink);
    type.Choice("Custom", GeneralConsumingSound::Custom);
}
template struct Registered<GeneralConsumingSound>;

void ZDSoundManager::Describe(TypeBuilder<ZDSoundManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDSoundManager");
    type.Base<Asset, IManager>();
    type.NeverSaved();
    type.Field("thisIsTovrin", &ZDSoundManager::thisIsTovrin);
    type.Field("dropSounds", &ZDSoundManager::dropSounds);
    type.Field("consumingSounds", &ZDSoundManager::consumingSounds);
    type.Field("giftSounds", &ZDSoundManager::giftSounds);
}
template struct Registered<ZDSoundManager>;
