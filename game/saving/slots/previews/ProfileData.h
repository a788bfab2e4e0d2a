#pragma once
#include <string>
#include "game/saving/slots/local/SlotBlocks.h"

class IconCollection;

/// Whose slot it is.
struct ProfileData {
    std::string UserName;
    std::string Icon;  // a key of the icon collection

    static constexpr int LongestName = 14;  // letters

    /// The profile among the blocks, or another one. Whatever a server or a damaged file says, its name is one that
    /// could have been typed here.
    static ProfileData ReadOr(const SlotBlocks& blocks, const std::string& key, ProfileData otherwise);
    /// Shows the profile among the blocks, or a default one. Answers whether there is one.
    static bool Show(const SlotBlocks& blocks, const std::string& key, const IconCollection& icons, Label& name,
                     Picture& picture);

    static void Describe(TypeBuilder<ProfileData>& type);
};
