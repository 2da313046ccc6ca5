namespace Vantorix.Game;

/// <summary>Adds up how strong the player is.</summary>
[Unbuilt("the combat power: the stored total is given")]
public partial class CombatPowerManager
{
    public int CalculateStartCP() => MGEncryptedData.GetInt("CombatPower");

    public int CalculateTotalCP() => MGEncryptedData.GetInt("CombatPower");
}
