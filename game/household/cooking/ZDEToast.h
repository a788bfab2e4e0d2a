#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/TapLock.h"

class ZDEToaster;
class ZDSocket;

/// A slice of bread, beside its food item. Whole, it starts a toaster; once bitten, every socket refuses it.
class ZDEToast : public ZDInteractive {
public:
    std::vector<Ref<Sprite>> toastedStates;  // one for each picture of the food item
    ZDSocketTag toastSocket;                 // of the toaster's slots

    bool CheckIfStage() const;  // whole
    void ChangeSprites();       // toasted
    void SetLocked(bool locked);

protected:
    void Start() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object*, ZDSocket*) override { SetLocked(false); }

private:
    std::vector<Ref<Sprite>> plainStates;  // kept while it is toasted: it returns to its start as bread
    Kit::TapLock lock;

    bool IsRefusedBy(ZDSocket* socket);
    Ref<ZDEToaster> ToasterOf(const ZDSocket& socket) const;
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDEToast>& type);
    friend TypeAccess;
};
