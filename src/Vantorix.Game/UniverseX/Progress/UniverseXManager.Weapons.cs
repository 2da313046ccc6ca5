namespace Vantorix.Game;

// Weapons, and the class of the ship, which depends on them.
public sealed partial class UniverseXManager
{
    public const int WeaponCount = 11;

    const string ShipLevelKey = "UniverseX_Ship";

    /// <summary>By weapon number, which starts at 1. The levels follow from the talents.</summary>
    public int[] WeaponLevels { get; } = [.. Enumerable.Repeat(1, WeaponCount + 1)];

    public bool IsWeaponUnlocked(int index) =>
        SaveData.GetInt(SaveKeys.UniverseWeaponUnlocked + index) == 1 || index == 0;

    public void SetWeaponUnlocked(int index, bool on) =>
        SaveData.SetInt(SaveKeys.UniverseWeaponUnlocked + index, on ? 1 : 0);

    /// <summary>Returns the class of the ship, which is as high as its best unlocked weapon.</summary>
    public UniverseXShipStats.UniverseXShipClass BestShipClass()
    {
        int best = WeaponCount - 1;
        while (best > 0 && !IsWeaponUnlocked(best))
            best--;
        return (UniverseXShipStats.UniverseXShipClass)best;
    }

    public int EquippedWeapon => Math.Clamp(ProtectedData.Get(SaveKeys.UniverseEquippedWeapon), 1, WeaponCount);

    public void SetEquippedWeapon(int weapon) => ProtectedData.Set(SaveKeys.UniverseEquippedWeapon, weapon);

    public float WeaponStatOf(int weapon, WeaponStat stat) =>
        Stats.Weapons[weapon - 1].StatAt(stat, WeaponLevels[weapon]);

    public int GetShipLevel() => ProtectedData.Get(ShipLevelKey, 1);
}
