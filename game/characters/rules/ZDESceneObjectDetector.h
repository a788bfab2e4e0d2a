#pragma once
#include <string>
#include <vector>
#include "engine/physics/LayerMask.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A thing that changes picture by picture while it is held against a doll, a pet or a named object, as a
/// cotton pad gets dirty. It faces what it touches, and is new again when it comes back from the pool.
class ZDESceneObjectDetector : public ZDInteractive {
public:
    std::vector<Ref<Sprite>> states;
    float changeSpritesInterval = 1;  // seconds without leaving the target
    bool detectCharacters = true;
    bool detectPets = true;
    std::string detectObjectPartialName;
    Vec2 offset{};         // of the point that touches
    Ref<AudioClip> sound;  // with each new picture
    LayerMask layerName;
    int32_t state = 0;  // counts on past the last picture

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;

private:
    Ref<SpriteRenderer> _mainSpriteRenderer;
    bool _changingSprite = false;
    Kit::Voice _audio;
    Ref<ZDEInstantiateParticleSystem> _ps;

    bool IsTarget(const SceneObject& object) const;
    void ShowState();
    void ChangeSprite();
    void Reset();
    void RefreshColliders();
    void HandleRecycled(Object* sender);

    static void Describe(TypeBuilder<ZDESceneObjectDetector>& type);
    friend TypeAccess;
};
