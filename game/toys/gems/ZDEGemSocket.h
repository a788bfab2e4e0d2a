#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDBehaviour.h"

/// A place from which gems hang, one below the other, each on a link of chain. Its drop area follows the end of the
/// chain, and when a gem is taken out those below it slide up. The chain itself is not saved: after a load
/// the socket receives the gems again, from the top down.
class ZDEGemSocket : public ZDBehaviour {
public:
    static constexpr const char* SocketType = "Miscs\\GemDecorationPlace";

    std::vector<Ref<SpriteRenderer>> chainsList;  // the links, from the top down
    Ref<SpriteRenderer> jewelShade, chainShade;   // where a held gem would hang
    Ref<ZDSocket> socket;

    int activatedChain() const;  // the links that show
    bool isFull() const;
    float CalculateOffset() const;  // the length of the chain
    void SetShadeCorrectPos(float spOffset);
    void SetShadeState(bool active);
    void SetCorrectSprite(Sprite* sprite);
    void SetAllChainsDisable();
    void ToggleBoxCollider(bool state);  // of the hung gems; never saved as off

protected:
    void Start() override;
    void OnDisabled() override { ToggleBoxCollider(true); }

private:
    std::vector<ColliderLock> gemLocks;

    float LengthOfFirst(int gems) const;
    void ShowLinks(int count);
    void PutDropAreaAt(float y);
    void SizeGems();  // as large as in a hand, whatever the scale of this place
    Routine SizeGemsLater();
    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    Routine YMOVE();

    static void Describe(TypeBuilder<ZDEGemSocket>& type);
    friend TypeAccess;
};
