#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// A bone that is dug out of the mud and gets cleaner with each step of washing or brushing. Only a clean one fits
/// the skeleton. Out of the bin it comes back dirty.
class ZDEDinoBones : public ZDInteractive {
public:
    SensitiveType mudTag;
    SensitiveType washingTag;         // of tubs and of the skeleton, which alone has targets
    std::vector<Ref<Sprite>> states;  // the dirtiest first
    float changingSpeed = 0.5f;       // seconds between two steps of washing
    int curr = 0;
    bool hasBeenWashed = false;  // set by one more step after the last state

    bool hasBeenMoved() const;  // out of the mud
    void StartWashing();        // twice washes twice as fast
    void StopWashing() { StopRoutines(); }
    void CleaningWithBrush();                 // one step
    void SetToState(int index);               // the picture only
    bool HasNotBeenWashed(ZDSocket* socket);  // a veto: true refuses

protected:
    void Wake() override;

private:
    bool IsClean() const;
    void DraggableDestroy(Object* sender);
    Routine YWash();

    static void Describe(TypeBuilder<ZDEDinoBones>& type);
    friend TypeAccess;
};
