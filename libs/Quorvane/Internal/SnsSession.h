/*
 * Gives sign-in classes their common course of an attempt, and with SNS_ENTRIES the Java functions
 * that end it. A session enters itself under its type when an attempt begins, an entry function
 * takes it out with takeAnswered(), and a callback then posts the handler. A second answer to the
 * same attempt therefore finds no session. A subclass supplies getType() and may replace
 * callLogout().
 */
#pragma once

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Internal/SnsWrapper.h"

namespace Quorvane::Internal {

// What the sign-ins of both networks share. One attempt is under way at a time. Main thread.
class SnsSession : public Ref, public SnsWrapper {
public:
    bool isLoggedin() override;
    using SnsWrapper::login;
    // Declaring this hides the template login() of SnsWrapper, which the using line brings back.
    void login(Ref* target, Handler onSuccess, FailureHandler onFail, Handler onCancel) override;
    void logout(Ref* target, Handler onSuccess, FailureHandler onFail, Handler onCancel) override;
    // The same object for the session's whole life: a login or logout changes its texts in place.
    SnsAccount* getAccount() override { return account; }

    // These three expect the session to be out of the map already. Each posts a task that empties
    // pending and then runs its handler.
    void successCallback();
    void failCallback(const std::string& reason);
    void cancelCallback();

    // The session whose attempt the host is to answer: hands it over, null without one.
    static RefPtr<SnsSession> takeAnswered(int type);
    // Also writes the texts into the account, before a handler is posted; without a session they
    // are read and dropped.
    static RefPtr<SnsSession> takeAnswered(int type, JNIEnv* env, jstring token, jstring first,
                                           jstring second);

protected:
    // Keeps the pointer, not a copy, so the text must outlive the session, as a literal does.
    explicit SnsSession(const char* helper);

    // Ends an attempt the host hasn't answered yet, without running a handler.
    void forgetAttempt();
    // False when the host has no such method.
    virtual bool callLogout() { return askJava<void>(helper, "logout", "logout"); }

    const char* const helper;
    const RefPtr<SnsAccount> account;

private:
    struct Attempt {
        // Keeps the target alive from begin() until its handler has returned.
        RefPtr<Ref> target;
        Handler onSuccess = nullptr;
        FailureHandler onFail = nullptr;
        Handler onCancel = nullptr;
    };
    // A reference into the map, so that begin() fills the same slot that takeAnswered() empties.
    static RefPtr<SnsSession>& underWay(int type);
    void begin(Attempt attempt);
    void deliver(const std::function<void(const Attempt&)>& call);

    Attempt pending;
};

}  // namespace Quorvane::Internal

// The four functions through which the host answers for a network.
#define SNS_ENTRIES(helper, type)                                                                           \
    JAVA_ENTRY(void, helper##_callbackSuccessLogin)                                                         \
    (JNIEnv * env, jclass, jstring token, jstring first, jstring second) {                                  \
        auto session = Quorvane::Internal::SnsSession::takeAnswered(type, env, token, first, second);       \
        if (session) session->successCallback();                                                            \
    }                                                                                                       \
    JAVA_ENTRY(void, helper##_callbackSuccess)(JNIEnv*, jclass) {                                           \
        if (auto session = Quorvane::Internal::SnsSession::takeAnswered(type)) session->successCallback();  \
    }                                                                                                       \
    JAVA_ENTRY(void, helper##_callbackFail)(JNIEnv * env, jclass, jstring reason) {                         \
        std::string text = Jni::takeText(env, reason);                                                      \
        if (auto session = Quorvane::Internal::SnsSession::takeAnswered(type)) session->failCallback(text); \
    }                                                                                                       \
    JAVA_ENTRY(void, helper##_callbackCancel)(JNIEnv*, jclass) {                                            \
        if (auto session = Quorvane::Internal::SnsSession::takeAnswered(type)) session->cancelCallback();   \
    }
