namespace Vantorix.Game;

/// <summary>Forwards this object's contacts to listeners, filtered by tag, layer and components.</summary>
[Unused]
public class CollisionEventDispatcher2D : Component
{
    public string requiredTag = "";

    /// <summary>Layer mask. 0 accepts every layer.</summary>
    public int requiredLayer;

    /// <summary>Names of component types. The other object must have all of them.</summary>
    public string[] requiredComponents = [];

    public readonly Signal<GameObject> onTriggerEnterEvent = new();
    public readonly Signal<GameObject> onTriggerStayEvent = new();
    public readonly Signal<GameObject> onTriggerExitEvent = new();

    public bool CheckRequirements(Contact other) =>
        (requiredTag == "" || other.Tag == requiredTag)
        && (requiredLayer == 0 || (requiredLayer & 1 << other.Layer) != 0)
        && requiredComponents.All(name => other.Object.GetAll<Component>().Exists(c => c.GetType().Name == name));

    void RaiseIfMatching(Signal<GameObject> signal, Contact contact)
    {
        if (CheckRequirements(contact))
            signal.Raise(contact.Object);
    }

    protected override void OnContactBegin(Contact contact) => RaiseIfMatching(onTriggerEnterEvent, contact);

    protected override void OnContactStay(Contact contact) => RaiseIfMatching(onTriggerStayEvent, contact);

    protected override void OnContactEnd(Contact contact) => RaiseIfMatching(onTriggerExitEvent, contact);
}
