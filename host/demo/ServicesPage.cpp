/*
 * Offers sound, background work, a network request, stored settings, a web view and a video on one
 * page. Sound buttons act at once, while the task and the request return immediately and report
 * later through a callback. These callbacks hold no pointer to the page, since demoSay reaches the
 * line of text by an event, so the page may be closed before an answer comes.
 */
#include "Pages.h"

namespace {

AudioEngine* audio() { return AudioEngine::getInstance(); }

void addSounds(Node* page) {
    const struct {
        const char* title;
        std::function<void()> tapped;
    } buttons[] = {
        {"平静", [] { audio()->playBackgroundMusic("Musics/bg1.mp3", true); }},
        {"进军", [] { audio()->playBackgroundMusic("Musics/bg2.mp3", true); }},
        {"停止", [] { audio()->stopBackgroundMusic(); }},
        {"战鼓", [] { audio()->playEffect("Sounds/Se20.mp3"); }},
        {"刀剑", [] { audio()->playEffect("Sounds/Se30.mp3"); }},
        {"静音", [] { audio()->stopAllEffects(); }},
    };
    int index = 0;
    for (const auto& entry : buttons) {
        // The entry is copied into the handler, because the array ends with this function while
        // the button lives on.
        Button* button = demoButton(entry.title, [entry] {
            entry.tapped();
            demoSay(entry.title);
        });
        // Three in a row, 120 apart, with rows 56 apart: index 4 is at (195, 294).
        button->setPosition(75 + static_cast<float>(index % 3) * 120, 350 - static_cast<float>(index / 3) * 56);
        page->addChild(button);
        ++index;
    }
    Slider* volume = Slider::create("img_ui/bar/bar_bg1.png", "img_ui/actor_info/menu_btn103.png");
    volume->loadProgressBarTexture("img_ui/bar/bar4.png");
    // Set before the listener is added, so opening the page does not change the volume.
    volume->setPercent(100);
    volume->setPosition(200, 235);
    volume->addEventListener([volume](Ref*, Slider::EventType) {
        // The slider counts from 0 to 100 and the engine from 0 to 1, so 70 becomes 0.7. Effects
        // keep their own volume.
        audio()->setBackgroundMusicVolume(static_cast<float>(volume->getPercent()) / 100);
    });
    page->addChild(volume);
    Label* caption = demoLabel("音量", 16, kDemoDim);
    caption->setPosition(60, 235);
    page->addChild(caption);
}

// How often the demonstration was opened, kept between runs.
int countOpenings() {
    // The static runs its initialiser once per start of the program, so coming back to the page
    // shows the same number. A key not stored yet reads as 0, which makes the first number 1.
    static const int count = [] {
        UserDefault* settings = UserDefault::getInstance();
        const int next = settings->getIntegerForKey("demo_openings") + 1;
        settings->setIntegerForKey("demo_openings", next);
        // Written out at once, so the count does not depend on how the program ends.
        settings->flush();
        return next;
    }();
    return count;
}

void work() {
    // Shared by both functions, so it outlives this call and lasts until the later one is done.
    // The first adds to it on a worker thread; the second reads it after that, on the main thread,
    // where labels may be changed.
    auto sum = std::make_shared<long>(0);
    AsyncTaskPool::getInstance()->enqueue(
        [sum] {
            // Seven terms in a row add up to 21, so the total is 149999997, which fits a long of
            // 32 bits too.
            for (long i = 0; i < 50'000'000; ++i) *sum += i % 7;
        },
        [sum] { demoSay("后台算出 " + std::to_string(*sum)); });
    demoSay("后台计算中……");
}

// The address is the machine itself, so no outside server is asked. The answer's code is shown as
// it comes.
void request() {
    HttpRequest* request = HttpRequest::create();
    request->setUrl("http://127.0.0.1:9/");
    request->setResponseCallback([](HttpClient*, HttpResponse* response) {
        demoSay("服务器答复：" + std::to_string(response->getResponseCode()));
    });
    HttpClient::getInstance()->send(request);
}

} // namespace

Node* createServicesPage() {
    Node* page = Node::create();
    page->setContentSize(kDemoPage);
    addSounds(page);

    // Web view and video fill the right side, from x 410 to 710, one above the other with 20
    // between them, clear of the buttons at the left.
    WebView* web = WebView::create();
    web->setContentSize(Size(300, 160));
    web->setPosition(560, 310);
    web->loadURL("https://www.debian.org/");
    page->addChild(web);
    VideoPlayer* video = VideoPlayer::create();
    video->setContentSize(Size(300, 160));
    video->setPosition(560, 130);
    video->setFileName("demo.mp4");
    page->addChild(video);

    Button* computing = demoButton("后台任务", work);
    Button* asking = demoButton("网络请求", request);
    computing->setPosition(75, 160);
    asking->setPosition(195, 160);
    page->addChild(computing);
    page->addChild(asking);
    // Building the page is what counts the opening, at the first visit of a run.
    Label* openings = demoLabel("第" + std::to_string(countOpenings()) + "次打开", 16, kDemoDim);
    openings->setPosition(135, 100);
    page->addChild(openings);
    return page;
}
