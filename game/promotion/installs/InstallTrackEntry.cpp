#include "game/promotion/installs/InstallTrackEntry.h"
#include "engine/core/TypeBuilder.h"

void InstallTrackEntry::Describe(TypeBuilder<InstallTrackEntry>& type) {
    type.Name("Game", "CrossPromo.InstallTrackEntry");
    type.Field("SenderApplication", &InstallTrackEntry::SenderApplication);
    type.Field("TargetApplication", &InstallTrackEntry::TargetApplication);
    type.Field("Sender", &InstallTrackEntry::Sender);
    type.Field("Customizations", &InstallTrackEntry::Customizations);
    type.Field("_generateTime", &InstallTrackEntry::_generateTime);
}
template struct Registered<InstallTrackEntry>;
