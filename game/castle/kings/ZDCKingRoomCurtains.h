#pragma once
#include <vector>
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A pair of curtains that open and close picture by picture, whichever is tapped.
class ZDCKingRoomCurtains : public ZDBehaviour, public IFixture {
public:
    Ref<SceneObject> _leftCurtain, _rightCurtain;                 // what takes the taps
    std::vector<Ref<SceneObject>> _leftCurtains, _rightCurtains;  // the pictures, from closed to open
    Ref<AudioClip> _curtainsOpenCloseAudioClip;

    int KeptState() const override { return _isOpened; }
    void TakeUpState(int) override { ClickableObject_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool _isOpened = false;
    int shown = 0;  // of the pictures

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    Routine Draw();
    void Show(int picture);

    static void Describe(TypeBuilder<ZDCKingRoomCurtains>& type);
    friend TypeAccess;
};
