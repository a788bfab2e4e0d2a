#include "game/runtime/backkey/IHandleBackButton.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

template struct Registered<IHandleBackButton>;
