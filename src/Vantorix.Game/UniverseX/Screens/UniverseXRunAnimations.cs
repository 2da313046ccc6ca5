using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>
/// Animated parts of the screen of a run: the flash at a hit, the armour ring, and the icons of active bonuses.
/// </summary>
public sealed class UniverseXRunAnimations : Component
{
    const float FlashOpacity = 0.5f;
    const float FlashSeconds = 0.16f;
    const float PopSeconds = 0.4f;
    const float SlideSeconds = 0.3f;
    const float SlideHeight = 200;
    const string DamageBoostIcon = "icons/upgrade";

    public Image DamageOverlay = null!;

    /// <summary>Wave and time. They start above the screen.</summary>
    public UIRect TopBar = null!;

    public List<Image> BonusIcons = [];

    /// <summary>The icons of active bonuses, in the order in which they were added.</summary>
    readonly List<(string Name, Sprite Sprite, string Text)> shownIcons = [];

    /// <summary>The bar whose flash is still visible; null if there is none.</summary>
    DamagedBar? flashingBar;
    bool isTopBarShown;
    Vector2 topBarPosition;
    GameObject? armorRing;

    protected override void Wake()
    {
        topBarPosition = TopBar.AnchoredPosition;
        TopBar.AnchoredPosition = topBarPosition + new Vector2(0, SlideHeight);
    }

    public void SetTopBarShown(bool isShown)
    {
        if (isShown == isTopBarShown)
            return;
        isTopBarShown = isShown;
        Tweens.StopAll(TopBar);
        Vector2 target = isShown ? topBarPosition : topBarPosition + new Vector2(0, SlideHeight);
        TopBar
            .TweenAnchoredPosition(target, SlideSeconds)
            .Ease(isShown ? Ease.OutQuart : Ease.InQuart)
            .RunWhilePaused();
    }

    public void FlashAtHit(DamagedBar bar)
    {
        if (bar == flashingBar)
            return;
        flashingBar = bar;
        Tweens.StopAll(DamageOverlay);
        DamageOverlay.GameObject.SetActive(true);
        DamageOverlay.Color = Color.FromHex(bar == DamagedBar.Health ? "#FF3A3A" : "#4AC8FF").WithAlpha(FlashOpacity);
        DamageOverlay
            .TweenAlpha(0, 2 * FlashSeconds)
            .OnComplete(() =>
            {
                flashingBar = null;
                DamageOverlay.GameObject.SetActive(false);
            });
    }

    /// <summary>Shows a ring around the ship as long as it has armour.</summary>
    public void ShowArmorRing()
    {
        if (armorRing != null)
            return;
        armorRing = Pools.Spawn("UniverseX/Effects/ArmorRing", PlayerShip.Instance.Transform.Position);
        armorRing.Get<FollowingEffect>()!.Target = PlayerShip.Instance.Transform;
    }

    public void HideArmorRing()
    {
        armorRing?.Get<FollowingEffect>()!.Detach();
        armorRing = null;
    }

    public void ShowDamageBoost() => ShowIcon(DamageBoostIcon);

    public void HideDamageBoost() => HideIcon(DamageBoostIcon);

    public void ShowSkill(PassiveSkillId skill, int? number) =>
        ShowIcon(GetIconName(StoredNames.Get(skill)), $"{number}");

    public void ShowTalent(TalentSkillId talent) => ShowIcon(GetIconName(StoredNames.Get(talent)));

    public void HideTalent(TalentSkillId talent) => HideIcon(GetIconName(StoredNames.Get(talent)));

    static string GetIconName(string skill) => "icons/skill-" + skill.ToLowerInvariant().Replace('_', '-');

    /// <summary>Adds an icon, or changes the text of one that is already shown.</summary>
    void ShowIcon(string name, string text = "")
    {
        int index = shownIcons.FindIndex(icon => icon.Name == name);
        bool isNew = index < 0;
        if (isNew)
            shownIcons.Add((name, Sprite.Load(name), text));
        else
            shownIcons[index] = shownIcons[index] with { Text = text };
        RefreshIcons();
        if (isNew && shownIcons.Count <= BonusIcons.Count)
            BonusIcons[shownIcons.Count - 1].Transform.TweenScale(1, PopSeconds).From(1.8f).Ease(Ease.InOutSine);
    }

    void HideIcon(string name)
    {
        shownIcons.RemoveAll(icon => icon.Name == name);
        RefreshIcons();
    }

    void RefreshIcons()
    {
        for (int i = 0; i < BonusIcons.Count; i++)
        {
            BonusIcons[i].GameObject.SetActive(i < shownIcons.Count);
            if (i >= shownIcons.Count)
                continue;
            BonusIcons[i].Sprite = shownIcons[i].Sprite;
            BonusIcons[i].GameObject.GetInChildren<Text>()!.Value = shownIcons[i].Text;
        }
    }
}
