#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class RefCountedHideBehaviour;
class ZDGeneralGameManager;
struct RoomInformations;

/// Hides its object in the start room, or everywhere else. Others may hide it for reasons of their own.
class HideObjectBehaviour : public Component {
public:
    enum class HideMoment : int32_t { None, HideInMain, HideInGame };

    HideMoment HideIn = HideMoment::HideInMain;

    void UpdateState(const RoomInformations* room, const ZDGeneralGameManager* rooms);
    void SetActive(bool active);

protected:
    void Start() override;

private:
    Ref<RefCountedHideBehaviour> _refCountedHideBehaviour;
    RefCounter::Handle _handle;

    void RoomChanged(RoomInformations* room);

    static void Describe(TypeBuilder<HideObjectBehaviour>& type);
    friend TypeAccess;
};
