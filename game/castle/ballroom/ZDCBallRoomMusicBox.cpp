#include "game/castle/ballroom/ZDCBallRoomMusicBox.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/castle/ballroom/ZDCBallRoomSelector.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

void ZDCBallRoomMusicBox::Start() {
    if (selectorGo) selector = selectorGo->Get<ZDCBallRoomSelector>();
    Kit::OnTap(this, &ZDCBallRoomMusicBox::MusicBoxClick_OnPointerDown);
    if (auto cameras = ZDCameraManager::Instance())
        cameras->onRoomChanged.Add(this, &ZDCBallRoomMusicBox::HandleRoomChanged);
}

void ZDCBallRoomMusicBox::MusicBoxClick_OnPointerDown(Object*, Vec2) { Switch(!isWorking); }
void ZDCBallRoomMusicBox::HandleRoomChanged(RoomInformations*) { Switch(false); }

void ZDCBallRoomMusicBox::Switch(bool on) {
    isWorking = on;
    Kit::Show(whilePlaying, on);
    if (on) {
        ac.Loop(*this, Kit::At(sounds, selector ? selector->GetSelectorPosition() : 0));
        lights = StartRoutine(OnOffButtons());
    } else {
        StopRoutine(lights);
        ac.Stop();
    }
}

Routine ZDCBallRoomMusicBox::OnOffButtons() {
    if (buttons.empty()) co_return;
    for (int i = 0;; i = (i + 1) % 4) {
        Kit::Hide(Kit::At(buttons, i));
        Kit::Show(Kit::At(buttons, (i + 1) % 4));
        co_await Seconds(0.3f);
    }
}

void ZDCBallRoomMusicBox::Describe(TypeBuilder<ZDCBallRoomMusicBox>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomMusicBox");
    type.Base<Component>();
    type.Field("selectorGo", &ZDCBallRoomMusicBox::selectorGo);
    type.Field("sounds", &ZDCBallRoomMusicBox::sounds);
    type.Field("buttons", &ZDCBallRoomMusicBox::buttons);
    type.Field("whilePlaying", &ZDCBallRoomMusicBox::whilePlaying);
}
template struct Registered<ZDCBallRoomMusicBox>;
