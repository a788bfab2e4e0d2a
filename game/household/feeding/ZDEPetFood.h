#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDHoverTag.h"

class ZDEInstantiateParticleSystem;
class ZDEPetFoodBowl;

/// A bag or tin of pet food. Held over a food bowl or a mouth it tilts and pours one portion after another; used up, it
/// vanishes and comes back full where it started.
class ZDEPetFood : public ZDInteractive {
public:
    std::vector<Ref<SpriteRenderer>> states;        // its pictures from full to nearly empty, one for each portion
    std::vector<Ref<Sprite>> bowlFoodStateSprites;  // how the portions look in the bowl; none: as the bowl has them
    float stateChangeInterval = 1.5f;               // of one portion
    bool respawnAfter = true;                       // off: comes back without waiting
    bool destroyWhenEmpty = false;                  // goes to the pool instead of staying
    bool resetAfterEachState = false;               // stands upright between two portions
    float respwanInterval = 2;
    Vec2 offset{0.3f, 0.3f};  // of its pictures from the bowl's region, while it pours
    Ref<ZDEInstantiateParticleSystem> psInstance;
    Ref<Sprite> psPourTexture;
    ZDHoverTag container;     // the region that it pours into
    Ref<AudioClip> eatSound;  // of an animal that gets it right into its mouth

    void TweenComplete();  // one portion goes into the bowl
    Ref<Sprite> GetFoodSprite() const;
    void StartReset();  // it is used up
    void reset();       // upright again, and out of sight if it is used up
    void respawn();
    void ResetState();  // full

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;

private:
    int _currentState = 0;  // portions poured; the pictures tell it after a load
    Ref<ZDEPetFoodBowl> _bowl;
    bool _isEmpty = false;
    Ref<ZDDraggableObject> _draggable;
    Ref<ZDHovering> _hover;
    bool _tweening = false;
    Ref<ParticleSystem> _pourPS;

    bool IsUsedUp() const;
    ZDHovering* BowlAt(ZDHovering* mouth) const;
    void ShowState();
    void SetUpParticles();
    void snapToBowl();
    void startPS();
    void Vanish();
    void ComeBackBeforeSave();
    void HandleDestroy(Object* sender);

    static void Describe(TypeBuilder<ZDEPetFood>& type);
    friend TypeAccess;
};
