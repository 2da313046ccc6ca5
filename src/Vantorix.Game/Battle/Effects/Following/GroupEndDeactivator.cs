namespace Vantorix.Game;

/// <summary>
/// Deactivates another object when the last member of a group has been deactivated. Each member has this component.
/// </summary>
public class GroupEndDeactivator : Component
{
    public GameObject DependentObject = null!;
    public GameObject[] Group = [];

    protected override void OnDisable()
    {
        if (DependentObject.Exists() && !Array.Exists(Group, static member => member.Exists() && member.IsActive))
            DependentObject.SetActive(false);
    }
}
