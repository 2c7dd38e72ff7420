// What tells the player how something went.
#pragma once

enum class News { bad, good };

// A line that floats away by itself.
void toast(const std::string& text, News news = News::bad);
