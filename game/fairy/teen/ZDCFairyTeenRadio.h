#pragma once
#include <vector>
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A radio between two rows of light stones. Taps lead through three songs to silence, and each song lights the stones
/// in its own way. A `RoomTuneDucker` beside it is enabled while it plays.
class ZDCFairyTeenRadio : public ZDInteractive, public IFixture {
public:
    using Stones = std::vector<Ref<SceneObject>>;  // each with a `ZDEObjectAnimation` whose first frame is dark

    Ref<AudioClip> sound1, sound2, sound3;
    int musicState = 0;  // the song, or 0
    Ref<ParticleSystem> notes;
    Stones rightStones, leftStones;

    void State1() { StartSong(1, sound1); }
    void State2() { StartSong(2, sound2); }
    void State3() { StartSong(3, sound3); }
    void TurnOffLeftVoid();
    void TurnOffRightVoid();

    int KeptState() const override { return musicState; }
    void TakeUpState(int state) override {
        musicState = state - 1;
        OnPointerDown(nullptr, {});
    }

protected:
    void Start() override { musicState = 0; }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice song;

    void StartSong(int number, AudioClip* clip);
    void ResetStates();
    void Bounce();
    Routine TurnOn(Stones row, int songNumber);
    Routine TurnOff(Stones row);

    static void Describe(TypeBuilder<ZDCFairyTeenRadio>& type);
    friend TypeAccess;
};
