#pragma once
#include "game/promotion/installs/InstallTrackEntry.h"

namespace CrossPromoUtils {
/// From 0 to below 1, drawn once for an installation: its lot in every A/B choice.
double ABIdentifier();
/// The index of the sender's main choice; -1 when it made none.
int GetABIndex(const std::vector<FullABCustomization>& customizations, const std::string& sender);
InstallTrackEntry CreateTrackEntry(const std::string& target, const Customizer& customizer);
}
