#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDInteractive.h"

/// Shows one child of a holder, by lot, at start and on every press. The others stay active, far out of sight.
class ZDEEnableRandomObject : public ZDInteractive {
public:
    RComponent enableChild;  // the holder

    void Randomize();
    int EnableChild() const;  // the one that is shown; -1: none

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDEEnableRandomObject>& type);
    friend TypeAccess;
};
