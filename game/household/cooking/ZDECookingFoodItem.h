#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// Food that cooks on a stove or in an oven: one picture a second. With the last one the food item on the same object
/// counts as cooked. An interrupted item goes on where it was.
class ZDECookingFoodItem : public ZDBehaviour {
public:
    Ref<AudioClip> fryingSound;
    int currState = 0;  // the next picture; below 0 it is done
    /// Shown from the last to the first. Food that can be eaten only when cooked shows the last one while it is raw.
    std::vector<Ref<Sprite>> cookingStates;

    void StartCooking();
    void CancelCooking();

protected:
    void Start() override;

private:
    Kit::Voice fryingSoundAc;

    void ChangeSprite();
    void FinishCooking();
    void Show(int state);
    void ShowProgress();
    void HandleReceived(Object* sender, ZDSocket* socket);
    void HandleRemoved(Object*, ZDSocket*) { CancelCooking(); }
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDECookingFoodItem>& type);
    friend TypeAccess;
};
