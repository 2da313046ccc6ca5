namespace Vantorix.Game;

// Weapons, and the class of the ship, which depends on them. Weapons are numbered from 1.
public sealed partial class UniverseXManager
{
    public const int WeaponCount = 11;

    const string ShipLevelKey = "UniverseX_Ship";

    /// <summary>By weapon number. The levels follow from the talents.</summary>
    public int[] WeaponLevels { get; } = [.. Enumerable.Repeat(1, WeaponCount + 1)];

    /// <summary>The player always has the first weapon.</summary>
    public bool IsWeaponUnlocked(int weapon) => weapon == 1 || SaveData.GetInt(WeaponUnlockedKey(weapon)) == 1;

    public void SetWeaponUnlocked(int weapon, bool isUnlocked) =>
        SaveData.SetInt(WeaponUnlockedKey(weapon), isUnlocked ? 1 : 0);

    /// <summary>Only these keys count the weapons from 0.</summary>
    static string WeaponUnlockedKey(int weapon) => SaveKeys.UniverseWeaponUnlocked + (weapon - 1);

    /// <summary>Each weapon belongs to a class of ship. The best unlocked weapon decides.</summary>
    public UniverseXShipStats.UniverseXShipClass GetBestShipClass()
    {
        int bestWeapon = WeaponCount;
        while (!IsWeaponUnlocked(bestWeapon))
            bestWeapon--;
        return (UniverseXShipStats.UniverseXShipClass)(bestWeapon - 1);
    }

    public int EquippedWeapon => Math.Clamp(ProtectedData.Get(SaveKeys.UniverseEquippedWeapon), 1, WeaponCount);

    public void SetEquippedWeapon(int weapon) => ProtectedData.Set(SaveKeys.UniverseEquippedWeapon, weapon);

    public float WeaponStatOf(int weapon, WeaponStat stat) =>
        Stats.Weapons[weapon - 1].StatAt(stat, WeaponLevels[weapon]);

    public int GetShipLevel() => ProtectedData.Get(ShipLevelKey, 1);
}
