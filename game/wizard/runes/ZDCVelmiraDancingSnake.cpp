#include "game/wizard/runes/ZDCVelmiraDancingSnake.h"
#include "engine/animation/AnimationName.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCVelmiraDancingSnake> SnakeRests("OnReset", NameOf::MachineEvent);

void ZDCVelmiraDancingSnake::Wake() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCVelmiraDancingSnake::HandleBeforeSave);
}

void ZDCVelmiraDancingSnake::HandleBeforeSave() {
    if (isDancing) Kit::SendToMachine(&Owner(), SnakeRests);
}

void ZDCVelmiraDancingSnake::Describe(TypeBuilder<ZDCVelmiraDancingSnake>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCVelmiraDancingSnake");
    type.Base<ZDBehaviour>();
    type.Field("isDancing", &ZDCVelmiraDancingSnake::isDancing);
}
template struct Registered<ZDCVelmiraDancingSnake>;
