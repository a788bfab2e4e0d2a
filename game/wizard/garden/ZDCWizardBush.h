#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;

/// A bush that grows a stage at each tap, into one of several kinds. A minute after it is full grown it is bare again.
class ZDCWizardBush : public ZDBehaviour {
public:
    struct BasicBush {
        std::vector<Ref<Sprite>> states;  // from bare to full grown

        static void Describe(TypeBuilder<BasicBush>& type);
    };

    std::vector<BasicBush> states;  // the kinds
    int currentState = 0;
    int radnomBush = 0;  // the kind that grows now
    Ref<AudioClip> doneSound;

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> particle;
    bool isGrowing = false;  // into the next stage

    bool IsFullGrown() const;
    void ShowStage();
    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    void CheckState();
    Routine ChangeState();
    Routine Reset();

    static void Describe(TypeBuilder<ZDCWizardBush>& type);
    friend TypeAccess;
};
