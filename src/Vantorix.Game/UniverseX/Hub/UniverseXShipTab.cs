namespace Vantorix.Game;

/// <summary>
/// The ship tab: the ship with its stats, and the eleven weapons. Details of the selected weapon are shown below them.
/// </summary>
public sealed class UniverseXShipTab : Component
{
    public WorldObjectSlot ShipSlot = null!;
    public Text ShipClassText = null!;
    public Text DamageText = null!;
    public Text HealthText = null!;
    public Text EvadeText = null!;

    /// <summary>The chance that a hit leaves a status effect, such as fire, on the enemy.</summary>
    public Text EffectChanceText = null!;

    // Shown if the player has the talent that saves the ship from a deadly hit, and the one that brings more cards
    // after waves without damage.
    public GameObject BerserkerMark = null!;
    public GameObject PerfectionistMark = null!;
    public UniverseXWeaponButton[] WeaponButtons = [];
    public UniverseXWeaponView WeaponView = null!;

    UniverseXShipLook? shipLook;
    int chosenWeapon = 1;

    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    protected override void Start()
    {
        for (int i = 0; i < WeaponButtons.Length; i++)
        {
            int weapon = i + 1;
            WeaponButtons[i].Button.Clicked.SetOnlyListener(() => SelectWeapon(weapon));
        }
        WeaponView.EquipButton.Clicked.SetOnlyListener(ClickEquip);
    }

    protected override void OnEnable()
    {
        chosenWeapon = (int)Ship.Weapon;
        if (shipLook == null)
        {
            shipLook = new GameObject("Ship").Add<UniverseXShipLook>();
            ShipSlot.Content = shipLook.Transform;
        }
        shipLook.SetShipClass(Ship.ShipClass);
        shipLook.PlayAnimation(UniverseXShipLook.Animation.Intro);
        Refresh();
    }

    void SelectWeapon(int weapon)
    {
        SoundManager.PlayClick();
        chosenWeapon = weapon;
        Refresh();
    }

    void ClickEquip()
    {
        if (UniverseXManager.Instance.Weapons.IsUnlocked(chosenWeapon))
            EquipChosenWeapon();
        else
            TellHowToUnlockWeapon();
    }

    void EquipChosenWeapon()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.GiftCollect);
        Ship.Weapon = (UniverseXTypes.WeaponId)chosenWeapon;
        Refresh();
    }

    void TellHowToUnlockWeapon()
    {
        SoundManager.PlayClick();
        string weapon = UniverseXSkillManager.GetWeaponCard(chosenWeapon).Name;
        int row = 1 + UniverseXTalentTree.GetWeaponRow(chosenWeapon);
        ToastManager.Instance.Show(Localize("universe_x_weapon_waits", weapon, row));
    }

    void Refresh()
    {
        for (int i = 0; i < WeaponButtons.Length; i++)
            WeaponButtons[i].Show(i + 1, isChosen: i + 1 == chosenWeapon);
        WeaponView.Show(chosenWeapon);
        ShipClassText.Value = Localize("universe_x_class", Ship.ShipClass);
        string shipDamage = FormatNumber(Ship.ShipDamage + Ship.TalentDamage, "#,0.#");
        string weaponDamage = FormatNumber(Ship.WeaponDamage, "#,0.#");
        DamageText.Value = $"{shipDamage} <color=#6CF0FF>+{weaponDamage}</color>";
        HealthText.Value = $"{Ship.MaxHealth}";
        EvadeText.Value = $"{FormatNumber(Ship.TotalEvadePercent, "0.#")}%";
        EffectChanceText.Value = $"{FormatNumber(Ship.TotalEffectChancePercent, "0.#")}%";
        BerserkerMark.SetActive(Ship.HasTalentSkill(UniverseXTypes.TalentSkillId.Berserker));
        PerfectionistMark.SetActive(Ship.HasTalentSkill(UniverseXTypes.TalentSkillId.Perfectionist));
    }
}
