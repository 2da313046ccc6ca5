/*
 * Lets the player inspect and equip weapons, and shows the stats of the ship. A click on a weapon
 * only changes the selection; the equip button then writes it to ShipStatsManager. Both end in
 * UIUpdate, which redraws the weapons, the details and the stats together.
 */
namespace Vantorix.Game;

/// <summary>
/// The ship tab: the ship with its stats, and the eleven weapons. Details of the selected weapon are shown below them.
/// </summary>
public sealed class UIUniverseXUpgrade : Component
{
    public SpriteSlot ship = null!;
    public Text shipClass = null!;
    public Text PowerStat = null!;
    public Text HPStat = null!;
    public Text EvadeStat = null!;
    public Text HitStat = null!;
    public GameObject berserker = null!;
    public GameObject perfectionist = null!;
    public UIUniverseXWeapon[] weapons = [];
    public UIStatsInfoPopup popup = null!;

    ShipTransformController? model;
    /// <summary>
    /// Number of the selected weapon, counted from 1 as in WEAPON_NAME. It can differ from the
    /// equipped one until the button is pressed.
    /// </summary>
    int chosen = 1;

    static ShipStatsManager Ship => ShipStatsManager.Instance;

    protected override void Start()
    {
        for (int i = 0; i < weapons.Length; i++)
        {
            int weapon = i + 1;
            weapons[i].button.OnClick.Set(() => ItemButtonClick(weapon));
        }
        popup.EquipButton.OnClick.Set(OnWeaponEquip);
    }

    protected override void OnEnable()
    {
        // Opening the tab drops an earlier selection and returns to the equipped weapon.
        chosen = (int)Ship.Weapon;
        // The model is built once and reused. Its class and intro are set on each opening, since
        // the class may have changed.
        if (model == null)
        {
            model = new GameObject("Ship").Add<ShipTransformController>();
            ship.Content = model.Transform;
        }
        model.SetShipClass(Ship.ShipClass);
        model.PlayAnim(ShipTransformController.ANIM.INTRO);
        UIUpdate();
    }

    void ItemButtonClick(int weapon)
    {
        SoundManager.PlayClick();
        chosen = weapon;
        UIUpdate();
    }

    void OnWeaponEquip()
    {
        // A locked weapon gets this far because its button is only dimmed. The player is told
        // which talent row unlocks it.
        if (!UniverseXManager.Instance.GetWeaponUnlock(chosen - 1))
        {
            SoundManager.PlayClick();
            string weapon = UniverseXCallSkill.CardOfWeapon(chosen).Name;
            // Rows are stored from 0 but numbered from 1 in the tree, so row 4 is announced as 5.
            int row = 1 + UniverseXTalent.RowOfWeapon(chosen);
            ToastManager.instance.Show(Localize("unix_weapon_waits", weapon, row));
            return;
        }
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_CLICK_GETCOINDAILY);
        // Set before the redraw, so that the details show the weapon as equipped and disable the
        // button.
        Ship.Weapon = (CONSTANTS.WEAPON_NAME)chosen;
        UIUpdate();
    }

    void UIUpdate()
    {
        for (int i = 0; i < weapons.Length; i++)
            weapons[i].Show(i + 1, isChosen: i + 1 == chosen);
        popup.Show(chosen);
        shipClass.Value = Localize("unix_class", Ship.ShipClass);
        // The weapon's share is listed separately: 20 from ship and talents with 5.5 from the
        // weapon reads 20 +5.5, not 25.5.
        PowerStat.Value =
            $"{Number(Ship.ShipATK + Ship.TalentATKBonus, "0.#")} <color=#6CF0FF>+{Number(Ship.WeaponATK, "0.#")}</color>";
        HPStat.Value = $"{Ship.MaxHp}";
        EvadeStat.Value = $"{Number(Ship.TotalEvade, "0.#")}%";
        HitStat.Value = $"{Number(Ship.TotalHIT, "0.#")}%";
        berserker.SetActive(Ship.IsHaveTalentSkill(CONSTANTS.TALENT_SKILL.BERSERKER));
        perfectionist.SetActive(Ship.IsHaveTalentSkill(CONSTANTS.TALENT_SKILL.PERFECTIONIST));
    }
}
