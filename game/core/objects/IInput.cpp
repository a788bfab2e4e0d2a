#include "game/core/objects/IInput.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"

template struct Registered<IInput>;
