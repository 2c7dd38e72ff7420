#pragma once

// One frame that only sends a full-screen picture to the card and shows it, with as little as
// OpenGL needs.
std::function<void()> bareUpload();
