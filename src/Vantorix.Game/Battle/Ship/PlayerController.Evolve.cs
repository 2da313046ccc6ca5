namespace Vantorix.Game;

/// <summary>The controller's part in an evolve: preparing the weapons and starting the skin's transformation.</summary>
public partial class PlayerController
{
    public void StartEvolving()
    {
        Weapons.Current.StartEvolving();
        IsTransforming = true;
        CurrentSkin?.StartEvolving();
    }

    public void TransformBack() => CurrentSkin?.TransformBack();
}
