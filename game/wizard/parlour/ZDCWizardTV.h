#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A television. Its children are its pictures: first the dark screen, then the channels that taps step through.
class ZDCWizardTV : public ZDBehaviour {
public:
    int index = 0;  // of the child that is shown

    void Play();
    void Stop();

protected:
    void Start() override;

private:
    void HandlePointerDown(Object* sender, Vec2 position);
    void Show(int picture);

    static void Describe(TypeBuilder<ZDCWizardTV>& type);
    friend TypeAccess;
};
