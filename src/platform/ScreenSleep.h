#pragma once

// Keeps the device's screen from going dark, or lets it again.
void keepScreenOn(bool keep);
