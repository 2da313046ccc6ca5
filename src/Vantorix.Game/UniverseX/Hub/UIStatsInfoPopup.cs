/*
 * Fills the weapon details under the weapon list of the ship tab. Show reads the card, level and
 * ownership afresh on each call, so it has to be called again after the weapon is changed. The
 * click on the equip button is handled by UIUniverseXUpgrade.
 */
namespace Vantorix.Game;

/// <summary>Details of a weapon: its description, its stats, and the button that equips it.</summary>
public sealed class UIStatsInfoPopup : Component
{
    public Image icon = null!;
    public Text popupName = null!;
    public Text popupLevel = null!;
    public Text descriptionText = null!;
    public Text equipText = null!;
    public Text[] statsText = [];
    public Button EquipButton = null!;

    static UniverseXManager Mode => UniverseXManager.Instance;

    /// <summary>
    /// Weapons are numbered from 1, as in WEAPON_NAME. The unlock flags and weaponDatas start at 0
    /// and need weapon - 1, but WeaponLevels takes the number itself.
    /// </summary>
    public void Show(int weapon)
    {
        CardData card = UniverseXCallSkill.CardOfWeapon(weapon);
        bool isOwned = Mode.GetWeaponUnlock(weapon - 1);
        bool isEquipped = weapon == (int)ShipStatsManager.Instance.Weapon;
        icon.Sprite = card.Icon;
        popupName.Value = card.Name;
        descriptionText.Value = card.LocalizeDescription;
        popupLevel.Value = Localize("unix_level", Mode.WeaponLevels[weapon]);
        if (!isOwned)
            equipText.Key = "unix_locked";
        else
            equipText.Key = isEquipped ? "unix_equipped" : "unix_equip";
        // A locked weapon only looks disabled. Its button still takes clicks, so that the ship tab
        // can tell the player where to unlock it.
        EquipButton.Interactable = !isEquipped;
        EquipButton.Dim(!isOwned);
        string[] names = Mode.StaticData.weaponDatas[weapon - 1].statNames;
        for (int i = 0; i < statsText.Length; i++)
        {
            // Texts without a stat are hidden: with four texts and three names, the last one goes.
            statsText[i].GameObject.SetActive(i < names.Length);
            if (i < names.Length)
                statsText[i].Value = StatOf(weapon, names[i]);
        }
    }

    /// <summary>
    /// The casts cut off decimals, so 12.9 becomes 12%. A name other than ATK, HIT or SPD is read
    /// as the area stat.
    /// </summary>
    static string StatOf(int weapon, string name)
    {
        float Value(WeaponStat stat) => Mode.GetWeaponStats(weapon, stat);
        string value = name switch
        {
            "ATK" => Number(Value(WeaponStat.Attack), "0.#"),
            "HIT" => Number(Value(WeaponStat.Hit), "0.#"),
            "SPD" => $"{(int)Value(WeaponStat.Speed)}%",
            _ => $"{(int)Value(WeaponStat.Area)}%",
        };
        return $"{Localize("unix_stat_" + name)}: {value}";
    }
}
