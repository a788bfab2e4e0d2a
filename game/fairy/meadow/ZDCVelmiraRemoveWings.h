#pragma once
#include <string>
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;

/// Hides a part of whatever sits in this socket, such as wings that would stick through a seat. On the dolls' shelf and
/// in saves it is shown: a doll may turn up in another location without ever having left the seat.
class ZDCVelmiraRemoveWings : public ZDResponse {
public:
    std::string disableSceneObject;  // the first node with this word in its name, whatever the letter case

protected:
    void Wake() override;
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Ref<Transform> GetTransformByName(const Transform& temp) const;
    void ShowPart(const ZDDraggableObject* draggable, bool shown) const;
    void HandleParked(Object* sender);
    void HandleBack(Object* sender);
    void ShowForSave();
    void HideAfterSave();

    static void Describe(TypeBuilder<ZDCVelmiraRemoveWings>& type);
    friend TypeAccess;
};
