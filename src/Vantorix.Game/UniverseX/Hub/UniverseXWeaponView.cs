/*
 * Fills the details of one weapon from its card, its level and its list of shown stats. Show
 * writes the fixed texts and the state of the button, then has FormatStat turn each stat name into
 * a line of text.
 */
namespace Vantorix.Game;

/// <summary>Details of a weapon: its description, its stats, and the button that equips it.</summary>
public sealed class UniverseXWeaponView : Component
{
    public Image IconImage = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text DescriptionText = null!;
    public Text EquipText = null!;
    public Text[] StatTexts = [];
    public Button EquipButton = null!;

    static UniverseXManager Mode => UniverseXManager.Instance;

    public void Show(int weapon)
    {
        CardData card = UniverseXSkillManager.GetWeaponCard(weapon);
        bool isOwned = Mode.Weapons.IsUnlocked(weapon);
        bool isEquipped = weapon == (int)UniverseXShipStats.Instance.Weapon;
        IconImage.Sprite = card.Icon;
        NameText.Value = card.Name;
        DescriptionText.Value = card.Description;
        LevelText.Value = Localize("universe_x_level", Mode.Weapons.Levels[weapon]);
        if (!isOwned)
            EquipText.Key = "universe_x_locked";
        else
            EquipText.Key = isEquipped ? "universe_x_equipped" : "universe_x_equip";
        // Only the equipped weapon disables the button. A locked one merely dims it, so it still
        // takes clicks.
        EquipButton.Interactable = !isEquipped;
        EquipButton.Dim(!isOwned);
        // Weapon numbers start at 1 but this list at 0, so weapon 3 reads entry 2. Levels is
        // indexed by the number itself.
        string[] names = Mode.Stats.Weapons[weapon - 1].ShownStats;
        for (int i = 0; i < StatTexts.Length; i++)
        {
            // With two names and four texts, the last two are hidden. Names beyond the number of
            // texts are not shown.
            StatTexts[i].GameObject.SetActive(i < names.Length);
            if (i < names.Length)
                StatTexts[i].Value = FormatStat(weapon, names[i]);
        }
    }

    static string FormatStat(int weapon, string name)
    {
        float GetStat(WeaponStat stat) => Mode.Weapons.GetStat(weapon, stat);
        // The casts cut off decimals, so 12.9 becomes 12%. A name not listed here shows the area.
        string value = name switch
        {
            "ATK" => FormatNumber(GetStat(WeaponStat.Damage), "#,0.#"),
            "HIT" => FormatNumber(GetStat(WeaponStat.EffectChance), "0.#"),
            "SPD" => $"{(int)GetStat(WeaponStat.Speed)}%",
            _ => $"{(int)GetStat(WeaponStat.Area)}%",
        };
        return $"{Localize("universe_x_stat_" + name)}: {value}";
    }
}
