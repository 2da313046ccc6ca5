namespace Vantorix.Game;

// Weapons, and the class of the ship, which depends on them.
public sealed partial class UniverseXManager
{
    public const int WeaponCount = 11;

    const string ShipKey = "UniverseX_Ship";

    /// <summary>By weapon number, starting at 1. The levels follow from the talents.</summary>
    public int[] WeaponLevels { get; } = [.. Enumerable.Repeat(1, WeaponCount + 1)];

    public bool GetWeaponUnlock(int index) =>
        MGEncryptedData.GetInt(SaveKeys.X_WEAPON_UNLOCK + index) == 1 || index == 0;

    public void SetWeaponUnlock(int index, bool on) =>
        MGEncryptedData.SetInt(SaveKeys.X_WEAPON_UNLOCK + index, on ? 1 : 0);

    /// <summary>Returns the class of the ship, which is as high as its best unlocked weapon.</summary>
    public ShipStatsManager.SHIP_CLASS GetShipClass()
    {
        int best = WeaponCount - 1;
        while (best > 0 && !GetWeaponUnlock(best))
            best--;
        return (ShipStatsManager.SHIP_CLASS)best;
    }

    public int EquipWeapon => Math.Clamp(DecodeData.Get(SaveKeys.X_EQUIP_WEAPON), 1, WeaponCount);

    public void SetEquipWeapon(int weapon) => DecodeData.Set(SaveKeys.X_EQUIP_WEAPON, weapon);

    public float GetWeaponStats(int weapon, WeaponStat stat) =>
        StaticData.weaponDatas[weapon - 1].GetStats(stat, WeaponLevels[weapon]);

    public int GetShipLevel() => DecodeData.Get(ShipKey, 1);
}
