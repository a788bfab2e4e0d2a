#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A window that a tap opens and shuts. Its sill takes a lizard only while it is open.
class ZDCFairyKidWindowBlock : public ZDInteractive {
public:
    Ref<AudioClip> sound1, sound2;  // of opening and of shutting
    Ref<SceneObject> lizardSocket;
    bool isOn = false;  // open
    Ref<SceneObject> openLook, shutLook;

protected:
    void Start() override { SetOpen(isOn); }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void SetOpen(bool open);

    static void Describe(TypeBuilder<ZDCFairyKidWindowBlock>& type);
    friend TypeAccess;
};
