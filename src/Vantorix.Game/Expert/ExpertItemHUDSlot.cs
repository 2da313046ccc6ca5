namespace Vantorix.Game;

[Unbuilt("slots of equipped expert items")]
public partial class ExpertItemHUDSlot : Component
{
    public void DeactivateSlot() { }
}
