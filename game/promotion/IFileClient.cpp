#include "game/promotion/IFileClient.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/DirectoryFileClient.h"

template struct Registered<IFileClient>;
