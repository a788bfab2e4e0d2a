#pragma once
#include <vector>
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// A radio that a tap switches on, with one of its first three tunes, a changing display and bouncing speakers.
/// It stands in the fixed part of its room.
class ZDCVillageRadio : public ZDBehaviour, public IFixture {
public:
    std::vector<Ref<Sprite>> displays;
    std::vector<Ref<AudioClip>> sounds;
    Ref<Transform> speakers;         // their parent
    Ref<Transform> middleTransform;  // where it is heard from

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { HandlePointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> sr;  // the display: the first sprite at or below it
    bool isOn = false;
    Kit::Voice ac;

    void HandlePointerDown(Object* sender, Vec2 position);
    void SetSpeaker(Transform& speaker) const;
    Routine ChangeDisplay();

    static void Describe(TypeBuilder<ZDCVillageRadio>& type);
    friend TypeAccess;
};
