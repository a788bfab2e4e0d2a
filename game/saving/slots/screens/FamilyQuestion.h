#pragma once
#include <memory>
#include <string>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/saving/slots/local/SaveSlotController.h"
#include "game/saving/slots/widgets/UIElementsPool.h"

class PlayerProfileSavePreview;
struct ICloudSlotController;

/// Asks a grown-up whether this is the family's name: it stands in large letters, with how many children the cloud has
/// under it, who would come here, and whom of this device it would get.
class FamilyQuestion : public Component {
public:
    /// True for yes, which nobody can say before the cloud has answered. It is shown for as long as this runs.
    Task<bool> AskAsync(std::shared_ptr<ICloudSlotController> cloud, SaveSlotList going);
    void Refuse();  // as the no button; for the back key

protected:
    void Wake() override;

private:
    Ref<Label> _name, _there, _going;
    UIElementsPool<PlayerProfileSavePreview> _children;  // who would go there
    Ref<Button> _yesButton, _noButton;

    void ShowGoing(const SaveSlotList& going);
    Task<> ShowThere(std::shared_ptr<ICloudSlotController> cloud, CancelToken token);

    static void Describe(TypeBuilder<FamilyQuestion>& type);
    friend TypeAccess;
};
