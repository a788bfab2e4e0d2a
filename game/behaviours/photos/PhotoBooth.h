#pragma once
#include "game/core/objects/ZDInteractive.h"

class PhotoPrint;

/// A camera that a press sets off. It takes a portrait of whoever is in its seat, and lays the print into its tray.
/// What was taken out of the tray is kept; the next photograph comes on a new `PhotoPrint`.
class PhotoBooth : public ZDInteractive {
public:
    Ref<ZDSocket> seat, tray;
    Ref<SceneObject> standIn;  // is photographed when the seat is empty
    Ref<SceneObject> flash;    // the blueprint of an effect that removes itself
    Color background{1, 1, 1};

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void Flash();
    void Photograph(const SceneObject& sitter, PhotoPrint& print) const;
    Ref<PhotoPrint> TakePrint() const;

    static void Describe(TypeBuilder<PhotoBooth>& type);
    friend TypeAccess;
};
