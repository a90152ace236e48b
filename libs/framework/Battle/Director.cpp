/*
 * Registers factories in pairs and matches on the type text of a model to pick the factory that
 * makes its node. The libraries own the factories, while the list of pairs keeps plain pointers to
 * them in the order they were added. That list answers which node fits a model; the model library
 * alone answers which model fits a JSON text.
 */
#include "libs/framework/Battle/Director.h"

#include "libs/framework/Battle/JsonText.h"
#include "libs/framework/Battle/Model/ModelFactory.h"
#include "libs/framework/Battle/Node/NodeFactory.h"

#include <cJSON.h>

namespace Drelm::Framework::Battle {

Director* Director::instance_ = nullptr;

Director* Director::GetInstance() {
    if (!instance_) {
        instance_ = new Director;
        instance_->InitDefaultFactories();
    }
    return instance_;
}

Director::~Director() = default;

void Director::AddFactoryPair(Node::INodeFactory* nodeFactory, Model::IModelFactory* modelFactory) {
    factoryPairs.emplace_back(nodeFactory, modelFactory);
    nodeFactories.AddFactory(nodeFactory);
    modelFactories.AddFactory(modelFactory);
}

Node::NodeBase* Director::CreateNodeWithModel(DefaultManager* manager, Model::Model* model) const {
    for (const auto& [nodeFactory, modelFactory] : factoryPairs) {
        if (std::strcmp(modelFactory->GetType(), model->GetType()) == 0)
            return nodeFactory->Create(manager, model);
    }
    return nullptr;
}

Model::Model* Director::CreateModelFromJson(const char* text) const {
    // Without a text or with malformed JSON the root is null, which the cJSON calls accept, so the
    // library is asked for "UnknownType".
    cJSON* root = text ? parseBattleJson(text) : nullptr;
    const cJSON* type = cJSON_GetObjectItem(root, "type");
    Model::Model* model = modelFactories.Create(cJSON_IsString(type) ? type->valuestring : "UnknownType");
    if (model) model->ReadFromJsonData(root);
    cJSON_Delete(root);
    return model;
}

}  // namespace Drelm::Framework::Battle
