#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Marks a thing that a loom takes.
class ZDCWizardWeaverItemSelected : public ZDBehaviour {
    static void Describe(TypeBuilder<ZDCWizardWeaverItemSelected>& type);
    friend TypeAccess;
};
