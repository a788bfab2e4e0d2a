#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDELiquidItem;
class ZDSocket;

/// A tap whose buttons each give a colour of their own. It fills the container in its socket and then closes by itself;
/// without one it runs until it is pressed again, and may leave a puddle. The buttons must not act as background:
/// the tap presses the first one itself.
class ZDEWaterFiller : public ZDBehaviour {
public:
    struct WaterButton {
        Ref<ZDClickableObject> button;
        Color color;

        static void Describe(TypeBuilder<WaterButton>& type);
    };

    Delegate OnStartFill;
    Delegate OnStopFill;  // with every stop, also when nothing was being filled
    Delegate OnStartParticle, OnStopParticle;
    std::vector<WaterButton> buttons;
    Ref<Animator> anim;            // with the states "on" and "off"
    Ref<ParticleSystem> particle;  // the stream: while it plays, the tap is open
    Ref<ZDSocket> socket;
    Ref<AudioClip> onSound, offSound;
    Ref<AudioClip> loopSound, emptyLoopSound;               // into a container, into nothing
    Ref<ZDEInstantiateParticleSystem> particleInstantiate;  // replaces `particle`
    bool disablePuddle = true;
    RSceneObject puddleR;
    float puddleSpeed = 0.1f;  // growth in a frame; it dries half as fast
    float puddleIncreaseDelay = 0.1f;
    float puddleMaxScale = 0.5f;
    Color streamColor;  // that of the last button; none: the stream's own

    void StartFill(ZDELiquidItem* container, Color color, bool raiseEvent);
    void StopFill();
    void PlayParticle();
    void StopParticle();
    bool IsPlaying() const;
    void StopDecreasePuddle();  // despite its name, a silent press on the first button

protected:
    void Start() override;

private:
    bool wasPlaying = false;  // when it was saved
    Ref<Transform> puddle;
    Kit::Voice loopSoundController, _emptyLoopSoundController, onSoundController;
    int pouring = -1;  // the button whose fill runs
    Ref<ZDELiquidItem> item;

    void ReadIsPlaying(bool saved) { wasPlaying = saved; }
    Routine YStart();
    void HandleClick(Object* sender, Vec2 position);
    void HandleClickOnEmpty(bool playIt);
    void FillItem(int button, Color color);
    void HandleRecieve(Object* sender, ZDDraggableObject* draggable);
    void HandleRemove(Object* sender, ZDDraggableObject* draggable);
    bool IsItemHidden() const;
    void PressFirstButton();
    void Close();
    void PlaySound(bool on);
    void SetLoop();
    void RunPuddle(Routine routine);
    Routine YFill(Ref<ZDELiquidItem> container, Color color);
    Routine YIncreasePuddle();
    Routine YDecreasePuddle();

    static void Describe(TypeBuilder<ZDEWaterFiller>& type);
    friend TypeAccess;
};
