#pragma once
#include "game/characters/hands/ZDEOnHoverUpAttach.h"
#include "game/kit/Voice.h"

/// Sticks in a mouth, where it tilts and its bar rises. Taken out, the bar sinks again.
class ZDEThermometer : public ZDEOnHoverUpAttach {
public:
    Ref<AudioClip> increaseTempSound, decreaseTempSound;
    Ref<SceneObject> scaleLiquid;  // the bar, which grows along its x
    int rotateToZ = 60;
    float duration = 1;
    float minScaleX = 0.07f, maxScaleX = 1;

    void rotate();
    void rotateBack();

protected:
    void Wake() override;
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;

private:
    Kit::Voice _audio;
    int _originalSortingOrder = 0;

    void HandleAttach(Object* sender, ZDHovering* hover);
    void HandleDetach(Object* sender);
    void Animate(float angle, float bar, AudioClip* sound);
    void ShowAtOnce(float angle, float bar);

    static void Describe(TypeBuilder<ZDEThermometer>& type);
    friend TypeAccess;
};
