#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDEFire;
class ZDHovering;
class ZDSocket;

/// An egg that is cracked by dropping it into a pan, fries there in 3 seconds and burns 4 seconds later. The pan slides
/// it onto a plate, from which a mouth or the fork takes its bites. Eaten, burnt or broken on the floor, it returns to
/// its start in its shell.
class ZDEEgg : public ZDInteractive {
public:
    Ref<AudioClip> burningEggSound;
    Ref<Sprite> broken;                    // on the floor
    Ref<Sprite> done;                      // in the pan
    Ref<ZDEFire> fire;                     // lit when it is fried
    std::vector<Ref<Sprite>> eatingState;  // shown from the last to the first
    int currState = 0;                     // the next of those; below 0 the next bite is the last
    bool isCooked = false;
    ZDSocketTag sock;  // of the pan
    float onUpY = 0;   // where it was let go

    void StartCooking(bool isFadingIn = false);  // the argument has no effect
    void StopAllCooking();
    void ChangeState();  // one bite

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnGroundDroped(Object* sender, const Collision& collision) override;

private:
    Ref<Sprite> shell;  // taken at the very first start
    Kit::Voice burningEggSoundAc;
    bool isSpoilt = false;  // burnt or broken, and about to leave

    SpriteRenderer& Picture() const;
    void ShowFried();
    void LeaveIfSpoilt();
    void BackIntoShell(Object* sender);
    Routine YFry();
    Routine YBurn(float delay);
    Routine YBreak();

    static void Describe(TypeBuilder<ZDEEgg>& type);
    friend TypeAccess;
};
