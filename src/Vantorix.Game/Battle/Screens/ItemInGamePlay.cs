namespace Vantorix.Game;

/// <summary>The bomb and the shield that the player brings into a battle.</summary>
[Unbuilt("the in-battle items")]
public partial class ItemInGamePlay : Component
{
    public static ItemInGamePlay? instance;

    public GameObject? objShied;

    public void ForceDeactivateShield() { }
}
