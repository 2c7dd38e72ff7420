// The whole engine layer in one include.
#pragma once

namespace engine {}
