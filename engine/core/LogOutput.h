#pragma once

namespace engine::Log {

void PrintOnlyMistakes();  // from now on; listeners still get every line

}
