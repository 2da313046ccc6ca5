/*
 * Connects a run's state to what the player sees. Wake hands out a Post whose delegates lead to
 * this screen and to Anim, and subscribes the health bar to the ship's events; OnDestroy undoes
 * both. Start fills in the first values, since events tell of later changes only. After that,
 * hits, bonuses and ship effects arrive through the Post, while Update decides in each frame
 * whether wave and time are visible and listens to the keys.
 */
using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

/// <summary>The screen of a run: wave and time, the ship's health, its skills, and the choice of cards.</summary>
public sealed partial class UIUniverseXGameplay : Component
{
    /// <summary>Lets other parts of the mode update the screen. Each of the actions may be null.</summary>
    public sealed class Post() : Vantorix.Game.Post(0)
    {
        public Action<BOOSTER, bool>? UpdateBooster;
        public Action<PASSIVE_SKILL, int>? UpdatePassiveSkill;
        public Action<TALENT_SKILL, bool>? UpdateTalentSkill;
        public Action<List<UISkillItem.Data>>? LevelUpSkills;
        public Action<int, DAMAGE_TYPE>? DamageReceiving;
        public Action<int>? PlayCharacterVFX;
        public Action<UIUniverseXGameplayAnim.ANIM>? PlayAnim;
    }

    /// <summary>
    /// These values are indices into CharacterVFX, so a new effect needs a constant and an array
    /// entry at the same position.
    /// </summary>
    public const int BoxOpenedEffect = 0;
    public const int BerserkEffect = 1;
    public const int HitEvadedEffect = 2;
    public const int SkillPointEffect = 3;

    /// <summary>Effects around the ship, in the order of the constants above.</summary>
    static readonly string[] CharacterVFX = ["LevelGlow", "Berserk", "Evaded", "LevelGlow"];

    static UIUniverseXGameplay? instance;

    /// <summary>
    /// OnDestroy does not reset the field, so this check decides whether callers get the screen or
    /// null.
    /// </summary>
    public static UIUniverseXGameplay? Instance => instance.IsAlive() ? instance : null;

    public Text waveText = null!;
    public Text timeText = null!;
    public UIUniverseXHPBar uiHpBar = null!;
    public UIUniverseXGameplayAnim Anim = null!;

    /// <summary>
    /// One object serves for every hit; DamageReceiving sets its intensity just before each shake.
    /// </summary>
    readonly CameraShaking.ShakingData shakingData = new();
    readonly Post post = new();

    static ShipStatsManager Ship => ShipStatsManager.Instance;

    protected override void Wake()
    {
        instance = this;
        // The parameter types of each delegate pick the matching overload of Show.
        post.UpdateBooster = Anim.Show;
        post.UpdatePassiveSkill = Anim.Show;
        post.UpdateTalentSkill = Anim.Show;
        post.PlayAnim = Anim.Play;
        post.LevelUpSkills = LevelUpSkill;
        post.DamageReceiving = DamageReceiving;
        post.PlayCharacterVFX = PlayCharacterVFX;
        UniverseXEvent.PublishPost(post);
        Ship._OnHpChange += uiHpBar.UpdateHP;
        Ship._OnArmorChange += uiHpBar.UpdateArmor;
        Ship._OnMaxHPChange += uiHpBar.SetMaxHp;
    }

    protected override void OnDestroy()
    {
        // Must mirror Wake: a handler left on Ship would still be called for this screen's health
        // bar after the screen is gone.
        UniverseXEvent.RemovePost(post);
        Ship._OnHpChange -= uiHpBar.UpdateHP;
        Ship._OnArmorChange -= uiHpBar.UpdateArmor;
        Ship._OnMaxHPChange -= uiHpBar.SetMaxHp;
    }

    protected override void Start()
    {
        ShowWave(1);
        ShowTime(0);
        uiHpBar.SetMaxHp(Ship.MaxHp);
        uiHpBar.UpdateHP(Ship.hp);
        HideCampaignParts();
        if (Ship.IsHaveTalentSkill(TALENT_SKILL.BERSERKER))
            Anim.Show(TALENT_SKILL.BERSERKER, true);
        for (int i = 0; i < Cards.Count; i++)
            Cards[i].key.Value = $"{i + 1}";
    }

    /// <summary>Hides wave and time while a boss speaks, and while the game is paused.</summary>
    protected override void Update()
    {
        // A pause with GamePause set does not hide the bar; a pause without it does, and so does
        // an active boss speech.
        bool isHidden =
            UIGameplay.instance?.bossSpeech is { container.Active: true }
            || (ItemManager.isPause && !UniverseXManager.GamePause);
        // Requested in every frame, but Play starts a slide only if the state differs from the
        // last one.
        Anim.Play(isHidden ? UIUniverseXGameplayAnim.ANIM.TOPBAR_HIDE : UIUniverseXGameplayAnim.ANIM.TOPBAR_SHOW);
        ListenToKeys();
    }

    /// <summary>
    /// Hides the parts of the battle screen that a run does not use: levels, power, golden ships and the wallet.
    /// </summary>
    static void HideCampaignParts()
    {
        // Each lookup tolerates null, so a part that is absent from the scene is skipped.
        UIGameplay.instance?.BotContent?.SetActive(false);
        UIGameplay.instance?.uiHextechPower?.GameObject.SetActive(false);
        GameObject.Find("BattleTopBar")?.SetActive(false);
        GameObject.FindFirst<LevelController>()?.GameObject.SetActive(false);
    }

    public void ShowWave(int wave) => waveText.Value = Localize("unix_wave", wave, LevelPathSO.WaveCount);

    public void ShowTime(int seconds) => timeText.Value = FormatSeconds(seconds);

    /// <summary>
    /// Minutes do not roll over into hours: 125 gives 02:05, and 3725 gives 62:05.
    /// </summary>
    public static string FormatSeconds(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    void DamageReceiving(int damage, DAMAGE_TYPE type)
    {
        SoundManager.Instance.PlaySoundFx("hit-player");
        bool isArmor = type == DAMAGE_TYPE.ARMOR;
        Anim.Play(
            isArmor
                ? UIUniverseXGameplayAnim.ANIM.PLAYER_ARMOR_RECEIVING_DAMAGE
                : UIUniverseXGameplayAnim.ANIM.PLAYER_HP_RECEIVING_DAMAGE
        );
        // A hit on armour shakes with a fixed strength, while one on health grows with the damage:
        // 1 point gives 0.5, 3 points give 1.0.
        shakingData.intensity = isArmor ? 0.3f : damage * 0.25f + 0.25f;
        CameraShaking.Inst?.StartShake(shakingData, 0.1f);
    }

    static void PlayCharacterVFX(int code)
    {
        // Codes outside the array are ignored, and so are calls while there is no player to attach
        // the light to.
        if (code < 0 || code >= CharacterVFX.Length || !Player.instanceExists)
            return;
        MGEffectAttacher light = Pools.Spawn<MGEffectAttacher>(
            "UniverseX/Effects/" + CharacterVFX[code],
            Player.Instance.Transform.Position
        );
        light.target = Player.Instance.Transform;
        light.detachDelay = 1;
    }
}
