// What the demonstration's pages share.
#pragma once

inline constexpr const char* kDemoFont = "globalres/fonts/SourceHanSansCN-Regular.ttf";
inline constexpr Color4B kDemoText{240, 226, 192, 255};
inline constexpr Color4B kDemoDim{176, 160, 130, 255};
inline constexpr Size kDemoPage{730, 410};

// Shows what has just happened in the line below the page.
void demoSay(const std::string& text);

Label* demoLabel(const std::string& text, float size = 18, const Color4B& color = kDemoText);
// Puts a node into a page of columns and rows, counted from the upper left, with a
// caption below it.
void demoPlace(Node* page, Node* node, int column, int row, const std::string& caption, int columns = 5, int rows = 3);
void playDemoClick();
Button* demoButton(const std::string& title, const std::function<void()>& tapped,
                   const std::function<void()>& click = playDemoClick);

Node* createPicturesPage();
Node* createTextsPage();
Node* createWidgetsPage();
Node* createListsPage();
Node* createMotionPage();
Node* createServicesPage();
