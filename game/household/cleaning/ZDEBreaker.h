#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDInteractive.h"

class ZDEStackable;

/// Let go high above the floor, the thing shatters when it lands. The pieces lie for a while, fade, and it goes
/// back to the pool whole. Pieces are never saved: a save clears them away at once.
class ZDEBreaker : public ZDInteractive, public ContactReceiver {
public:
    enum class BreakStatus : uint8_t { None = 0, WillBreak = 1, Broken = 2 };

    Ref<Transform> breakObj;           // the pieces, below the sprites; without them it never breaks
    Ref<SpriteRenderer> liquidSprite;  // among the pieces: what was spilt
    Ref<AudioClip> breakSound;
    bool spawnEmpty = true;  // a plate loses its soup
    // What its sockets hold leaves play, or falls out. With neither, a filled socket keeps it whole.
    bool destroySocketContent = false;
    bool discardSocketContent = false;
    Delegate OnBreak;
    float breakPoint = 5;   // the least height of a fall that breaks it
    float destroyTime = 2;  // seconds until the pieces fade
    Color breakColor;       // of the pieces; all zero: white

    BreakStatus Status() const { return status; }
    void SetStatus(BreakStatus value);
    void Break();

    /// For brooms and vacuum cleaners: removes the pieces that lie at the point, unless a whole breakable covers
    /// them. No ray finds pieces, because their body has left the simulation.
    static void SweepAt(Vec2 point);

    void CollisionBegan(const Collision& collision) override;

protected:
    void OnEnabled() override;
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnGroundPlaced(Object* sender, Collider* surface) override;

private:
    struct Look {
        Ref<SpriteRenderer> renderer;
        Color color;
        bool enabled;
    };

    BreakStatus status = BreakStatus::None;
    bool hasLandedWhole = false;  // a fall should have broken it
    Ref<ZDEStackable> stackable;
    Ref<ZDDraggableObject> draggableObject;
    std::vector<Look> wholeLook;  // while it is broken: what its sprites showed before

    static std::vector<Ref<ZDEBreaker>> broken;

    void BreakStackable();
    bool EmptySockets();  // false: what they hold keeps it whole
    void RememberLook();
    void Spill();
    void DestroyItem();
    Routine YFade();
    void ClearAway();
    void Unbreak(Object* sender);

    static void Describe(TypeBuilder<ZDEBreaker>& type);
    friend TypeAccess;
};
