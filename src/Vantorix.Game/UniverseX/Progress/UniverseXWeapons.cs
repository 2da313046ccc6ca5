namespace Vantorix.Game;

/// <summary>
/// The weapons of the roguelite mode, and the class of the ship, which depends on them. Weapons are numbered from 1.
/// </summary>
public sealed class UniverseXWeapons(UniverseXManager manager)
{
    public const int Count = 11;

    const string ShipLevelKey = "UniverseX_Ship";

    /// <summary>By weapon number. The levels follow from the talents.</summary>
    public int[] Levels { get; } = [.. Enumerable.Repeat(1, Count + 1)];

    /// <summary>The player always has the first weapon.</summary>
    public bool IsUnlocked(int weapon) => weapon == 1 || SaveData.GetInt(GetUnlockedKey(weapon)) == 1;

    public void SetUnlocked(int weapon, bool isUnlocked) => SaveData.SetInt(GetUnlockedKey(weapon), isUnlocked ? 1 : 0);

    /// <summary>Only these keys count the weapons from 0.</summary>
    static string GetUnlockedKey(int weapon) => SaveKeys.UniverseWeaponUnlocked + (weapon - 1);

    /// <summary>Each weapon belongs to a class of ship. The best unlocked weapon decides.</summary>
    public UniverseXTypes.ShipClass GetBestShipClass()
    {
        int bestWeapon = Count;
        while (!IsUnlocked(bestWeapon))
            bestWeapon--;
        return (UniverseXTypes.ShipClass)(bestWeapon - 1);
    }

    public int Equipped => Math.Clamp(ProtectedData.Get(SaveKeys.UniverseEquippedWeapon), 1, Count);

    public void SetEquipped(int weapon) => ProtectedData.Set(SaveKeys.UniverseEquippedWeapon, weapon);

    public float GetStat(int weapon, WeaponStat stat) =>
        manager.Stats.Weapons[weapon - 1].GetStat(stat, Levels[weapon]);

    public int GetShipLevel() => ProtectedData.Get(ShipLevelKey, 1);
}
