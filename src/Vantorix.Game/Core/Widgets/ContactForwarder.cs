namespace Vantorix.Game;

/// <summary>Forwards this object's contacts to listeners, filtered by tag, layer and components.</summary>
[AvailableForTemplates]
public class ContactForwarder : Component
{
    public string RequiredTag = "";

    /// <summary>Layer mask. 0 accepts every layer.</summary>
    public int RequiredLayers;

    /// <summary>Names of component types. The other object must have all of them.</summary>
    public string[] RequiredComponents = [];

    public readonly Signal<GameObject> ContactBegan = new();
    public readonly Signal<GameObject> ContactContinued = new();
    public readonly Signal<GameObject> ContactEnded = new();

    public bool MeetsRequirements(Contact other) =>
        (RequiredTag == "" || other.Tag == RequiredTag)
        && (RequiredLayers == 0 || (RequiredLayers & 1 << other.Layer) != 0)
        && RequiredComponents.All(name => other.Object.GetAll<Component>().Exists(c => c.GetType().Name == name));

    void RaiseIfMatching(Signal<GameObject> signal, Contact contact)
    {
        if (MeetsRequirements(contact))
            signal.Raise(contact.Object);
    }

    protected override void OnContactBegin(Contact contact) => RaiseIfMatching(ContactBegan, contact);

    protected override void OnContactStay(Contact contact) => RaiseIfMatching(ContactContinued, contact);

    protected override void OnContactEnd(Contact contact) => RaiseIfMatching(ContactEnded, contact);
}
