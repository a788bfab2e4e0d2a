#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// A lock of three wheels, each of which a tap turns to its next symbol. Wheels that do not match blink as a hint.
/// When all three match, the state machine on `rNewSafe` is sent "OnTrigger", with the symbol's number in "index".
/// Its variable "isEqual" is true at that event only if a tap made the match, and not if the lock started that way.
class ZDCVelmiraSafeDoor : public ZDBehaviour {
public:
    std::vector<Ref<Sprite>> spriteList;
    Ref<ZDClickableObject> click1, click2, click3;
    Ref<SpriteRenderer> pos1, pos2, pos3;
    RSceneObject rNewSafe;

    int currSprite(const SpriteRenderer& wheel) const;  // -1 for a picture that is not in the list
    bool AreNotTheSame() const;                         // all three differ
    Ref<SpriteRenderer> CheckIfSame() const;            // the odd wheel, when exactly two match
    void Reset();                                       // shows all wheels

protected:
    void Start() override;

private:
    bool inCooldown = false;
    Ref<StateMachine> newSafe;

    Routine YStart();
    void Click1Handle(Object*, Vec2) { Turn(*pos1); }
    void Click2Handle(Object*, Vec2) { Turn(*pos2); }
    void Click3Handle(Object*, Vec2) { Turn(*pos3); }
    void ResetCooldown() { inCooldown = false; }
    void Turn(SpriteRenderer& wheel);
    void Judge(bool afterTap);
    Routine BlinkAll();
    Routine BlinkingSpriteRenderer(Ref<SpriteRenderer> wheel);
    Routine YBlink(std::vector<Ref<SpriteRenderer>> wheels);

    static void Describe(TypeBuilder<ZDCVelmiraSafeDoor>& type);
    friend TypeAccess;
};
