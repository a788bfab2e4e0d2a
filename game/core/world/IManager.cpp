#include "game/core/world/IManager.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/saving/ZDSaveManager.h"

template struct Registered<IManager>;
