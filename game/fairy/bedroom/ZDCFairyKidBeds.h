#pragma once
#include "game/fairy/bedroom/BlanketBed.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;

/// A child's hanging bed: its blanket lies rolled up while it is empty, and its rope creaks when somebody lies down.
class ZDCFairyKidBeds : public BlanketBed {
public:
    Ref<SpriteRenderer> blanketRoll;
    Ref<AudioClip> bedRope;

    void PlaySound() { acv.Play(*this, bedRope); }

protected:
    void ShowBlanket(bool shown, float alpha) override;
    void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Kit::Voice acv;

    static void Describe(TypeBuilder<ZDCFairyKidBeds>& type);
    friend TypeAccess;
};
