/*
 * Takes a login or logout from the call to the host to one handler in a scheduler task. begin()
 * stores the attempt and enters the session in a map by network type; takeAnswered() takes it out
 * again, and one of the three callbacks posts the matching handler through deliver(). A method the
 * host lacks goes the same way, as a failure.
 */
#include "libs/Quorvane/Internal/SnsSession.h"

#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Quorvane::Internal {

SnsSession::SnsSession(const char* helper)
    : helper(helper), account(RefPtr<SnsAccount>::adopt(new SnsAccount)) {}

RefPtr<SnsSession>& SnsSession::underWay(int type) {
    static auto* sessions = new std::map<int, RefPtr<SnsSession>>;
    // A type not seen before gets a null entry here, so the caller has a slot to fill or to move
    // from.
    return (*sessions)[type];
}

RefPtr<SnsSession> SnsSession::takeAnswered(int type) {
    return std::move(underWay(type));
}

RefPtr<SnsSession> SnsSession::takeAnswered(int type, JNIEnv* env, jstring token, jstring first,
                                            jstring second) {
    std::string texts[] = {Jni::takeText(env, token), Jni::takeText(env, first), Jni::takeText(env, second)};
    RefPtr<SnsSession> session = takeAnswered(type);
    if (!session) return session;
    session->account->token = texts[0];
    session->account->first = texts[1];
    session->account->second = texts[2];
    return session;
}

bool SnsSession::isLoggedin() {
    return callJava<bool>(helper, "isLoggedin", "isLoggedin");
}

void SnsSession::begin(Attempt attempt) {
    pending = std::move(attempt);
    underWay(getType()) = this;
}

void SnsSession::login(Ref* target, Handler onSuccess, FailureHandler onFail, Handler onCancel) {
    begin({target, onSuccess, onFail, onCancel});
    if (!askJava<void>(helper, "login", "login")) takeAnswered(getType())->failCallback("no login");
}

void SnsSession::logout(Ref* target, Handler onSuccess, FailureHandler onFail, Handler onCancel) {
    begin({target, onSuccess, onFail, onCancel});
    if (!callLogout()) {
        takeAnswered(getType())->failCallback("no logout");
        return;
    }
    // Cleared without waiting for the host's answer; when the call couldn't be made, the account
    // stays as it was.
    account->first.clear();
    account->second.clear();
    account->token.clear();
}

void SnsSession::forgetAttempt() {
    // Only an attempt still waiting for the host is dropped. One already taken has its handler
    // posted, and that task still needs pending.
    if (takeAnswered(getType())) pending = Attempt();
}

void SnsSession::deliver(const std::function<void(const Attempt&)>& call) {
    // The task reads pending when it runs, and self keeps the session alive until then.
    engine::Director::getInstance()->getScheduler()->post([self = RefPtr<SnsSession>(this), call] {
        Attempt answered = std::exchange(self->pending, Attempt());  // the target may sign in again at once
        if (answered.target) call(answered);
    });
}

void SnsSession::successCallback() {
    deliver([](const Attempt& attempt) {
        if (attempt.onSuccess) (attempt.target->*attempt.onSuccess)();
    });
}

void SnsSession::failCallback(const std::string& reason) {
    // The lambda owns a copy of the text, so the handler's pointer is good only during its call.
    deliver([reason](const Attempt& attempt) {
        if (attempt.onFail) (attempt.target->*attempt.onFail)(reason.c_str());
    });
}

void SnsSession::cancelCallback() {
    deliver([](const Attempt& attempt) {
        if (attempt.onCancel) (attempt.target->*attempt.onCancel)();
    });
}

}  // namespace Quorvane::Internal
