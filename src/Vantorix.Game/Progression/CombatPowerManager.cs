namespace Vantorix.Game;

/// <summary>Adds up how strong the player is.</summary>
[Unbuilt("the combat power: the stored total is given")]
public partial class CombatPowerManager
{
    const int Usual = 35000;

    public int CalculateStartCP() => MGEncryptedData.GetInt("CombatPower", Usual);

    public int CalculateTotalCP() => MGEncryptedData.GetInt("CombatPower", Usual);
}
