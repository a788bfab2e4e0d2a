#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"

class ZDDraggableObject;
class ZDEWaterSpriteController;
class ZDSocket;

/// Base of everything that holds a drink: level, colour and the drawing of both. Bottle, glass and bowl each have
/// their own rule for a step of pouring or filling, and call `LiquidSetup` when they start.
class ZDELiquidItem : public ZDInteractive {
public:
    Color color;
    float scale = 0.3f;  // the level: 0 is empty, 1 is full
    float maxScale = 1;  // counts as full; also scales the level that is drawn
    float minScale = 0;
    float startTilt = 30, endTilt = 110;  // degrees at which it pours when full and when empty
    float pourSpeed = 0.05f;              // level of one step
    float drinkLevel = 0;                 // level of one sip; 0: `pourSpeed`
    bool canDrink = true;
    bool canPour = false;
    bool hasWaterTop = true;  // the surface is drawn as an ellipse
    float waterAngle = 15;
    Ref<SpriteRenderer> waterSprite;
    Ref<ZDSocket> waterSocket;  // what others pour into; a full glass closes it
    bool fillOnSpawn = false;   // comes back full after leaving play, else empty
    Ref<AudioClip> drinkSound;
    Ref<EdgeCollider> waterCollider;  // marks the surface
    bool stopWaterCollider = false;
    Delegate OnIsFull;   // refuses more
    Delegate OnisEmtpy;  // has room again after being full

    bool IsFilled() const { return scale >= maxScale; }
    bool IsEmpty() const { return scale <= minScale; }
    float Level() const { return scale * maxScale; }

    virtual void Drink();  // the sound only: subclasses take the sip
    // One step. False when there was not enough liquid, or not enough room, for all of it.
    virtual bool Pour(float speed) = 0;
    virtual bool Fill(float speed, Color incoming) = 0;
    bool Fill(float speed) { return Fill(speed, {}); }

    void LiquidSetup();
    void SetWaterCollider();
    virtual void ShowLevel();  // for whoever has written `scale`
    static Color CombineColors(const Color& a, const Color& b) { return (a + b) * 0.5f; }

protected:
    Color lastColor;  // mixed in last: a stream of one colour tints only once
    Ref<ZDDraggableObject> dho;
    Ref<ZDEWaterSpriteController> controller;

    void MixIn(const Color& incoming);
    bool FillUpToOne(float speed, const Color& incoming);
    float SipSize() const { return drinkLevel > 0 ? drinkLevel : pourSpeed; }
    float TiltAt(float level) const;
    void SetTilt(float angle);
    /// A container that refills itself does so only while nobody sees it: it calls `SetRefill` after `delay`.
    void AskForRefill(float delay);
    void RefillUnseen(float delay);
    virtual void SetRefill() {}
    virtual void HandleDestroy(Object* sender);

private:
    float _waterStart = 0, _waterHeight = 0;  // from the container's own height

    static void Describe(TypeBuilder<ZDELiquidItem>& type);
    friend TypeAccess;
};
