/*
 * Holds three models as function statics, so that each is built on the first call of its getter,
 * and only once even when several threads ask together.
 */
#include "libs/Quorvane/Application/MyBase.h"

#include "libs/Quorvane/Application/AccountAppleModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"

namespace Quorvane {

ApplicationModel* MyBase::application() {
    static ApplicationModel model;
    return &model;
}

AccountModel* MyBase::account() {
    static AccountModel model;
    return &model;
}

AccountAppleModel* MyBase::accountApple() {
    static AccountAppleModel model;
    return &model;
}

}  // namespace Quorvane
