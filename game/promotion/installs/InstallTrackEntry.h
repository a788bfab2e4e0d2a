#pragma once
#include "engine/core/Date.h"
#include "game/promotion/events/Customizer.h"

/// The note that a tap leaves for the promoted app, which reads it at its first start.
struct InstallTrackEntry {
    std::string SenderApplication, TargetApplication;
    std::string Sender;  // the path of the tapped element
    std::vector<FullABCustomization> Customizations;
    int64_t _generateTime = 0;  // as `Date::ToBinary`

    InstallTrackEntry() = default;  // a coroutine may take it only with a constructor

    Date Time() const { return Date::FromBinary(_generateTime); }
    Date Expiry() const { return Time() + Date::Hour; }  // a later start is not credited to the tap

    static void Describe(TypeBuilder<InstallTrackEntry>& type);
};
