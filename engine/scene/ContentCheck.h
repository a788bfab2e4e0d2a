#pragma once

namespace engine::ContentCheck {

/// Builds everything the content describes, without playing it. Says each mistake once, on standard error,
/// and answers how many there are.
int Run();

}
