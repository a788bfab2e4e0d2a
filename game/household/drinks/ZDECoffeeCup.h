#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDSocket;

/// A cup whose coffee is a picture that grows under a kettle. Only an empty one can be hung on a hook, and it breaks
/// when it falls far; once the shards have faded it returns to its start, whole.
class ZDECoffeeCup : public ZDInteractive {
public:
    static constexpr float breakingDistance = 3;

    Ref<Sprite> broken, brokenWithCoffee;
    Ref<Transform> growThis;  // its x scale is the amount of coffee
    bool isBroken = false;
    Vec3 rotate;  // of the picture on the hook
    ZDSocketTag hangedSocket;

    float Amount() const;
    bool HasRoom() const;
    void StartGrowingCoffee();  // each call adds a stream, so a held kettle pours faster and faster
    void StopGrowingCoffee() { StopRoutines(); }

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnGroundDroped(Object* sender, const Collision& collision) override;

private:
    float currentY = 0;  // where it was let go
    Ref<SpriteRenderer> picture;
    Ref<Sprite> whole;

    void SetAmount(float amount);
    void Mend(Object* sender);
    void BeforeSave();
    Routine YGrow();
    Routine YFadeAway();

    static void Describe(TypeBuilder<ZDECoffeeCup>& type);
    friend TypeAccess;
};
