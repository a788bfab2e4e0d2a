#include "game/core/world/ZDRoom.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/resources/RoomRuntimeResourceLoader.h"
#include "game/core/world/RoomMemory.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

std::vector<Ref<ZDRoom>> ZDRoom::rooms;

namespace {
Ref<AudioSource> AddMusicSource(SceneObject& room) {
    AudioSource& source = room.Add<AudioSource>();
    source.spatialBlend = 0;
    source.loop = true;
    return &source;
}

void KeepGoing(AudioSource& source, AudioClip* clip) {
    source.SetClip(clip);  // stops it when it is another one
    if (!source.IsPlaying()) source.Play();
}

void PlayAlone(AudioSource& source, AudioSource& other, AudioClip* clip, float volume) {
    KeepGoing(source, clip);
    source.volume = volume;
    other.Stop();
    other.volume = 0;
    other.SetClip(nullptr);
}
}

void ZDRoom::BackgroundAudioInterpolation::SetVolume(float volume) { volumeMultiplier = std::clamp(volume, 0.f, 1.f); }

void ZDRoom::BackgroundAudioInterpolation::UpdateSounds(AudioSource& srcOne, AudioSource& srcTwo, float p) {
    if (soundData.size() == 1 && soundData[0].clip) {
        KeepGoing(srcOne, soundData[0].clip);
        srcOne.volume = volumeMultiplier;
    }
    p = std::clamp(p, 0.f, 1.f);
    for (size_t i = 0; i + 1 < soundData.size(); ++i) {
        const AudioInterpolateData &left = soundData[i], &right = soundData[i + 1];
        float pastLeft = left.IsInRange(p), pastRight = right.IsInRange(p);
        if (pastLeft == 0 && left.clip) {
            PlayAlone(srcOne, srcTwo, left.clip, volumeMultiplier);
        } else if (pastRight == 0) {
            PlayAlone(srcTwo, srcOne, right.clip, volumeMultiplier);
        } else if (pastLeft > 0 && pastRight < 0) {
            float gap = right.start - left.end;
            KeepGoing(srcOne, left.clip);
            srcOne.volume = (1 - pastLeft / gap) * volumeMultiplier;
            KeepGoing(srcTwo, right.clip);
            srcTwo.volume = (pastRight / gap + 1) * volumeMultiplier;
        }
    }
}

void ZDRoom::BackgroundAudioInterpolation::Describe(TypeBuilder<BackgroundAudioInterpolation>& type) {
    type.Name("Game", "Zandrel.Core.ZDRoom+BackgroundAudioInterpolation");
    type.Field("volumeMultiplier", &BackgroundAudioInterpolation::volumeMultiplier);
    type.Field("soundData", &BackgroundAudioInterpolation::soundData);
}
template struct Registered<ZDRoom::BackgroundAudioInterpolation>;

void ZDRoom::Wake() {
    rooms.push_back(this);
    RoomTag.room = this;
    if (auto manager = ZDGeneralGameManager::Instance())
        if (RoomInformations* record = manager->ReturnReferencedRoom(&RoomTag)) record->room = this;
    sourceOne = AddMusicSource(Owner());
    sourceTwo = AddMusicSource(Owner());
    if (auto cameraManager = ZDCameraManager::Instance()) {
        cameraManager->onRoomChanged.Add(this, &ZDRoom::RoomChanged);
        cameraManager->onCameraMoved.Add(this, &ZDRoom::CameraMoved);
    }
    if (!Owner().Get<RoomRuntimeResourceLoader>()) Owner().Add<RoomRuntimeResourceLoader>().Room = this;
}

void ZDRoom::Start() {
    if (auto cameraManager = ZDCameraManager::Instance())
        CameraMoved(cameraManager->CameraTransform().WorldPosition().x);
}

void ZDRoom::OnDestroyed() {
    std::erase_if(rooms, [this](const Ref<ZDRoom>& room) { return !room || room.Get() == this; });
    if (auto cameraManager = ZDCameraManager::Instance()) {
        cameraManager->onRoomChanged.Remove(this, &ZDRoom::RoomChanged);
        cameraManager->onCameraMoved.Remove(this, &ZDRoom::CameraMoved);
    }
}

bool ZDRoom::Mute() const { return sourceOne->mute && sourceTwo->mute; }
void ZDRoom::SetMute(bool mute) { sourceOne->mute = sourceTwo->mute = mute; }

Ref<ZDRoom> ZDRoom::At(float x) {
    Ref<ZDRoom> room;
    TryGet(room, [x](const ZDRoom& each) { return x >= each.RoomTag.leftLimit && x <= each.RoomTag.rightLimit; });
    return room;
}

bool ZDRoom::IsInThisRoom(const RoomInformations* room) const {
    if (!room) {
        auto cameraManager = ZDCameraManager::Instance();
        room = cameraManager ? cameraManager->CurrentRoom() : nullptr;
    }
    return room && room->RoomName == RoomTag.RoomName;
}

void ZDRoom::NotifyLoaded() { LoadedSave.Raise(this); }

void ZDRoom::UpdateBackgroundMusic(float percent) {
    backgroundAudioInterpolation.UpdateSounds(*sourceOne, *sourceTwo, percent);
}

void ZDRoom::CameraMoved(float newPositionX) {
    auto game = ZDGameManager::Instance();
    if (game && game->GameStarted && IsInThisRoom(nullptr))
        UpdateBackgroundMusic(ZDCameraManager::Instance()->CurrentRoom()->PartOfWidth(newPositionX));
}

void ZDRoom::RoomChanged(RoomInformations* room) {
    if (room && IsInThisRoom(room)) RoomMemory::FocusOn(*this);
    auto game = ZDGameManager::Instance();
    if (!game || !game->GameStarted || !room) return;
    if (IsInThisRoom(room)) {
        UpdateBackgroundMusic(room->PartOfWidth(ZDCameraManager::Instance()->CameraTransform().WorldPosition().x));
    } else {
        sourceOne->volume = sourceTwo->volume = 0;
    }
}

void ZDRoom::Describe(TypeBuilder<ZDRoom>& type) {
    type.Name("Game", "Zandrel.Core.ZDRoom");
    type.Base<ZDBehaviour>();
    type.Field("RoomTag", &ZDRoom::RoomTag);
    type.Field("PreviousRoom", &ZDRoom::PreviousRoom);
    type.Field("SaveHierarchy", &ZDRoom::SaveHierarchy);
    type.Field("sourceOne", &ZDRoom::sourceOne);
    type.Field("sourceTwo", &ZDRoom::sourceTwo);
    type.Field("_forceLoad", &ZDRoom::_forceLoad);
    type.Field("_sharedRoom", &ZDRoom::_sharedRoom);
    type.Field("backgroundAudioInterpolation", &ZDRoom::backgroundAudioInterpolation);
    type.Event("LoadedSave", &ZDRoom::LoadedSave);
}
template struct Registered<ZDRoom>;
