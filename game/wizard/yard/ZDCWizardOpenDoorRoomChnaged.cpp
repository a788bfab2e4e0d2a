#include "game/wizard/yard/ZDCWizardOpenDoorRoomChnaged.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/camera/ZDCameraManager.h"

void ZDCWizardOpenDoorRoomChnaged::Start() {
    Fill(coa);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardOpenDoorRoomChnaged::HandleRoomChanged);
}

void ZDCWizardOpenDoorRoomChnaged::Describe(TypeBuilder<ZDCWizardOpenDoorRoomChnaged>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardOpenDoorRoomChnaged");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCWizardOpenDoorRoomChnaged>;
