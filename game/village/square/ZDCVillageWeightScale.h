#pragma once
#include <optional>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDSocket;

/// A hanging scale whose pointer turns by the size of each thing put on or taken off. The sixth thing breaks it, and
/// a tap mends it: its own collider is on only while it is broken. While the pointer still turns, the next thing may
/// come.
class ZDCVillageWeightScale : public ZDBehaviour {
public:
    Ref<AudioClip> brakeSound, removeSound;
    Ref<SceneObject> scalePlatform;
    RSceneObject scalePointer;
    Ref<Sprite> brokenSprite, normalSprite;  // of the platform
    Ref<SceneObject> brokenScale;            // shown while it is broken
    Ref<Transform> stringRb, platformRb;     // the joints that mending turns back

    void EnableSocket() { socketLock = {}; }

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    Ref<ZDClickableObject> clickable;
    std::optional<float> pointerEnd;  // where the last turn leads
    Kit::TapLock socketLock;          // until the scale is mended

    bool IsBroken() const;
    bool IsLoaded() const;
    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleOnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void HandlePointerDown(Object* sender, Vec2 position);
    void TurnPointer(ZDDraggableObject* thing, float direction, float speed);
    void BrakeScale();
    void ShowBroken(bool broken);
    void Rest();

    static void Describe(TypeBuilder<ZDCVillageWeightScale>& type);
    friend TypeAccess;
};
