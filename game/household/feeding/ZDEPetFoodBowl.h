#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A bowl that pet food is poured into, portion by portion. An animal to whose mouth it is held eats from it in the
/// same steps, and so does one that is put down beside it.
class ZDEPetFoodBowl : public ZDInteractive {
public:
    std::vector<Ref<SpriteRenderer>> states;  // the portions from the bottom up; the active ones are in the bowl
    float eatDelay = 1.5f;                    // for each portion
    Ref<AudioClip> eatSound, pourSound;
    Ref<ParticleSystem> eatEffect;  // for a bowl without `psInst`, which no save may hold
    Ref<ZDEInstantiateParticleSystem> psInst;
    SensitiveType mouthSocket;

    bool isFull() const;
    bool hasFood() const { return _hasFood; }  // until one more bite has found it empty
    void addFood(Sprite* sprite);              // without a picture, the portion keeps the one it has
    void removeFood();
    void Reset();  // empties it
    static void SetSpritesInChildren(SceneObject* go, Sprite* sprite);

    void PlayEatSound() { _eatAudio.Play(*this, eatSound); }
    void StopEatSound() { _eatAudio.Stop(); }
    void PlayPourSound() { _pourAudio.Play(*this, pourSound); }
    void StopPourSound() { _pourAudio.Stop(); }

protected:
    void Start() override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;

private:
    Kit::Voice _eatAudio, _pourAudio;
    int _currentState = 0;  // portions in it; the pictures tell it after a load
    bool canEat = true;     // no bite is on its way
    bool _hasFood = false;

    Ref<ParticleSystem> Crumbs() const;
    void ServeLater(float seconds);
    void Serve();
    void StopEating();
    void HandleDestroy(Object* sender);

    static void Describe(TypeBuilder<ZDEPetFoodBowl>& type);
    friend TypeAccess;
};
