#pragma once
#include <string>
#include "game/saving/slots/local/SlotBlocks.h"

class IconCollection;

/// Whose slot it is.
struct ProfileData {
    std::string UserName;
    std::string Icon;  // a key of the icon collection

    /// Shows the profile among the blocks, or a default one. Answers whether there is one.
    static bool Show(const SlotBlocks& blocks, const std::string& key, const IconCollection& icons, Label& name,
                     Picture& picture);

    static void Describe(TypeBuilder<ProfileData>& type);
};
