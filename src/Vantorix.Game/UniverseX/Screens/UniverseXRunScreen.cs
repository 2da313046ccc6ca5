using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>The screen of a run: wave and time, the ship's health, its skills, and the choice of cards.</summary>
public sealed partial class UniverseXRunScreen : Component
{
    /// <summary>Events that are marked by a light around the ship.</summary>
    public enum ShipEffect
    {
        BoxOpened,
        WentBerserk,
        HitEvaded,
        ExtraCardGained,
    }

    static UniverseXRunScreen? instance;

    public static UniverseXRunScreen? Instance => instance.Exists() ? instance : null;

    public Text WaveText = null!;
    public Text TimeText = null!;
    public UniverseXHealthBar HealthBar = null!;
    public UniverseXRunAnimations Animations = null!;

    readonly CameraShaker.ShakeRequest shake = new();

    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    protected override void Wake()
    {
        instance = this;
        Ship.OnHealthChange += HealthBar.ShowHealth;
        Ship.OnArmorChange += HealthBar.ShowArmor;
        Ship.OnMaxHealthChange += HealthBar.ShowMaxHealth;
    }

    protected override void OnDestroy()
    {
        Ship.OnHealthChange -= HealthBar.ShowHealth;
        Ship.OnArmorChange -= HealthBar.ShowArmor;
        Ship.OnMaxHealthChange -= HealthBar.ShowMaxHealth;
    }

    protected override void Start()
    {
        ShowWave(1);
        ShowTime(0);
        HealthBar.ShowMaxHealth(Ship.MaxHealth);
        HealthBar.ShowHealth(Ship.CurrentHealth);
        HideCampaignParts();
        if (Ship.HasTalentSkill(TalentSkillId.Berserker))
            Animations.ShowTalent(TalentSkillId.Berserker);
        for (int i = 0; i < Cards.Count; i++)
            Cards[i].KeyText.Value = $"{i + 1}";
    }

    /// <summary>Hides wave and time while a boss speaks, and while the game is paused.</summary>
    protected override void Update()
    {
        bool isHidden =
            BattleScreen.Instance?.BossSpeechPanel is { Container.IsActive: true }
            || (CurrentBattle.IsPaused && !UniverseXRunState.IsPausedForCards);
        Animations.SetTopBarShown(!isHidden);
        ListenToKeys();
    }

    /// <summary>
    /// Hides the parts of the battle screen that a run does not use: levels, power, golden ships and the wallet.
    /// </summary>
    static void HideCampaignParts()
    {
        BattleScreen.Instance?.PowerPanel?.SetActive(false);
        BattleScreen.Instance?.GoldenShipGauge?.GameObject.SetActive(false);
        GameObject.Find("BattleTopBar")?.SetActive(false);
        GameObject.FindFirst<LevelLabel>()?.GameObject.SetActive(false);
    }

    public void ShowWave(int wave) => WaveText.Value = Localize("universe_x_wave", wave, UniverseXWaves.WaveCount);

    public void ShowTime(int seconds) => TimeText.Value = FormatSeconds(seconds);

    public static string FormatSeconds(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    public void SetPauseBlocked(bool isBlocked)
    {
        if (BattleScreen.Instance?.PauseButton is { } pause)
            pause.Interactable = !isBlocked;
    }

    /// <summary>Plays the sound of a hit, flashes, and shakes the camera.</summary>
    public void ShowHit(int damage, DamagedBar bar)
    {
        SoundManager.Instance.PlayEffect("hit-player");
        Animations.FlashAtHit(bar);
        shake.Intensity = bar == DamagedBar.Armor ? 0.3f : damage * 0.25f + 0.25f;
        CameraShaker.Instance?.StartShake(shake, 0.1f);
    }

    /// <summary>Shows a light that follows the ship for a second.</summary>
    public void PlayShipEffect(ShipEffect effect)
    {
        if (!PlayerShip.HasInstance)
            return;
        string template = effect switch
        {
            ShipEffect.WentBerserk => "UniverseX/Effects/Berserk",
            ShipEffect.HitEvaded => "UniverseX/Effects/Evaded",
            _ => "UniverseX/Effects/LevelGlow",
        };
        FollowingEffect light = Pools.Spawn<FollowingEffect>(template, PlayerShip.Instance.Transform.Position);
        light.Target = PlayerShip.Instance.Transform;
        light.DetachAfter(1);
    }
}
