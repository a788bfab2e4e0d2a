#pragma once
#include "game/core/sockets/ZDSocketTag.h"
#include "game/household/drinks/DrinkVessel.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;
class ZDSocket;

/// The container that pours. Held over the socket of a glass or bowl it tilts about its mouth and fills it; held at
/// a mouth it is sipped from.
class ZDEBottle : public DrinkVessel {
public:
    Ref<ZDEInstantiateParticleSystem> particle;  // the stream
    bool infinite = false;
    Vec2 bottleEnd{};  // the pivot of the tilt, from the bottle's position
    Ref<AudioClip> pourSound;
    bool useRaycast = false;          // finds the receiver by a point under the spout, not by being over it
    Ref<SpriteRenderer> targetPoint;  // marks that point while the bottle is held
    Vec2 wateringPoint{}, rotatePoint{};
    ZDSocketTag containersSocket;  // what that point accepts
    SensitiveType bowlSocket, glassSocket;
    Event<> onConsumed;  // a pour or sip has emptied it

    Vec2 WateringPoint() const { return wateringPoint + WorldPosition(); }
    Vec2 RotatePoint() const { return rotatePoint + WorldPosition(); }

    bool Pour(float speed) override;
    bool Fill(float speed, Color incoming) override { return FillUpToOne(speed, incoming); }
    using ZDELiquidItem::Fill;

    void StopDrink();
    void PlayPourSound() { aud.Loop(*this, pourSound); }
    void StopPourSound() { aud.Stop(); }

protected:
    void Wake() override;
    void Start() override;
    void HandleDestroy(Object* sender) override;

private:
    Ref<ParticleSystem> waterParticle;
    bool inited = false;           // has looked whether it came empty out of a save
    Ref<ZDELiquidItem> wateritem;  // is being poured into
    bool pouring = false;          // from tilting in until upright again
    bool isTilted = false;
    Kit::Voice aud;

    void OnAfterLoad();
    void OnBeforeSave();
    void SetRefill() override;
    void Dho_OnPointerDown(Object* sender, Vec2 position);
    void Dho_OnPointerUp(Object* sender, Vec2 position);
    void Dho_OnPointerHold(Object* sender, Vec2 position);
    void HandleDrinkCount(Object* sender, ZDSocket* socket);
    void HandleStopDrink(Object* sender, ZDSocket* socket);
    void HandlePour(Object* sender, ZDSocket* socket);
    bool CheckSocket(const ZDSocket& socket) const;
    bool IsFull(ZDSocket* socket);
    void LookUnderSpout();
    void StayBehindReceiver();
    void StartParticles();
    void StopParticles();
    bool CanPourInto(const ZDELiquidItem* receiver) const;
    void TiltAboutMouth(float angle);
    void RotateBack();
    void StandUpright();
    Routine YPour(float speed, Ref<ZDELiquidItem> receiver);
    Routine YRotateBack();

    static void Describe(TypeBuilder<ZDEBottle>& type);
    friend TypeAccess;
};
