#include "game/core/sockets/IResponse.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDResponse.h"

template struct Registered<IResponse>;
