// The texts that both descriptions of a special effect share.
#pragma once

// Name, caption and description on a panel of either dialog.
void addSeidDescription(Node* panel, const std::string& name, const std::string& text, float textSize);
