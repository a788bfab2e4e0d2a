#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

struct RoomInformations;
class ZDCBallRoomSelector;

/// Plays the tune that its dial has chosen, with a light that runs over four lamps, until the next tap. The tune is
/// equally loud everywhere, so it also ends when the player leaves the room.
class ZDCBallRoomMusicBox : public Component {
public:
    Ref<SceneObject> selectorGo;  // with the ZDCBallRoomSelector
    std::vector<Ref<AudioClip>> sounds;
    std::vector<Ref<SceneObject>> buttons;  // the lights
    Ref<SceneObject> whilePlaying;          // optional: active for as long as a tune plays

protected:
    void Start() override;

private:
    Ref<ZDCBallRoomSelector> selector;
    Kit::Voice ac{Kit::Voice::Heard::Everywhere};
    RoutineHandle lights;
    bool isWorking = false;

    void MusicBoxClick_OnPointerDown(Object* sender, Vec2 position);
    void HandleRoomChanged(RoomInformations* room);
    void Switch(bool on);
    Routine OnOffButtons();

    static void Describe(TypeBuilder<ZDCBallRoomMusicBox>& type);
    friend TypeAccess;
};
