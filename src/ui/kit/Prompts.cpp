#include "ui/kit/Prompts.h"

void toast(const std::string& text, News news) { ITools::getInstance()->createGlobalPrompt(text, news == News::good); }
