// Pictures that the month event's configuration and its screens name.
#pragma once

void showPicture(ImageView* view, const std::string& path);
// Of the event's own, by its bare name.
void showEventPicture(ImageView* view, const std::string& name);
void showItemPicture(ImageView* view, int goodsId);
