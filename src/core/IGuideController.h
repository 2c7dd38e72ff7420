#pragma once

// What the tutorial knows by name. It hears of everything that happens to a screen or
// panel and begins its steps there, so the names are written in its tables.
class IGuideController {
public:
    virtual ~IGuideController() = default;

    // Every class says its own name, in this one line:
    //     const char* className() const override { return "MailLayer"; }
    virtual const char* className() const = 0;
    // As the tables write it: a name of less than ten letters lacks the first one.
    std::string registeredName() const;

    // Tells the tutorial: "onEnter", "onExit".
    virtual void doGuide(const std::string& event);
};
