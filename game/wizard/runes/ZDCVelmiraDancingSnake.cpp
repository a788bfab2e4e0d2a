#include "game/wizard/runes/ZDCVelmiraDancingSnake.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Objects.h"

void ZDCVelmiraDancingSnake::Wake() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCVelmiraDancingSnake::HandleBeforeSave);
}

void ZDCVelmiraDancingSnake::HandleBeforeSave() {
    if (isDancing) Kit::SendToMachine(&Owner(), "OnReset");
}

void ZDCVelmiraDancingSnake::Describe(TypeBuilder<ZDCVelmiraDancingSnake>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCVelmiraDancingSnake");
    type.Base<ZDBehaviour>();
    type.Field("isDancing", &ZDCVelmiraDancingSnake::isDancing);
}
template struct Registered<ZDCVelmiraDancingSnake>;
