namespace Vantorix.Game;

public partial class PlayerController
{
    [Unbuilt("debuffs")]
    public void ApplyDebuff(PlayerDebuff type, float duration, GameObject? customCharFx = null, bool canStack = false) { }

    [Unbuilt("debuffs")]
    public void RemoveDebuff(PlayerDebuff type) { }

    [Unbuilt("debuffs")]
    public void RemoveAllDebuffs() { }

    [Unbuilt("debuffs")]
    public bool HasDebuff(PlayerDebuff id) => false;

    [Unbuilt("debuffs")]
    public float GetDebuffDur(PlayerDebuff id) => 0;
}
