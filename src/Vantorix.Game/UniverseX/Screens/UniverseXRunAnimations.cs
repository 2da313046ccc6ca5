using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>
/// Animated parts of the screen of a run: the flash at a hit, the armour ring, and the icons of active bonuses.
/// </summary>
public sealed class UniverseXRunAnimations : Component
{
    public enum Animation
    {
        None,
        ShowTopBar,
        HideTopBar,
        HealthHit,
        ArmorHit,
        ShowArmor,
        HideArmor,
    }

    const float FlashOpacity = 0.5f;
    const float FlashSeconds = 0.16f;
    const float PopSeconds = 0.4f;
    const float SlideSeconds = 0.3f;
    const float SlideHeight = 200;

    public Image DamageOverlay = null!;

    /// <summary>Wave and time. They start above the screen.</summary>
    public UIRect TopBar = null!;

    public List<Image> BonusIcons = [];

    readonly List<(object Bonus, Sprite Icon, string Text)> shownBonuses = [];
    Animation currentFlash;
    Animation topBarState = Animation.HideTopBar;
    Vector2 topBarPosition;
    GameObject? armorRing;

    protected override void Wake()
    {
        topBarPosition = TopBar.AnchoredPosition;
        TopBar.AnchoredPosition = topBarPosition + new Vector2(0, SlideHeight);
    }

    public void Play(Animation animation)
    {
        switch (animation)
        {
            case Animation.ShowTopBar or Animation.HideTopBar when topBarState != animation:
                SlideTopBar(animation);
                break;
            case Animation.HealthHit or Animation.ArmorHit when currentFlash != animation:
                FlashAtHit(animation);
                break;
            case Animation.ShowArmor when armorRing == null:
                armorRing = Pools.Spawn("UniverseX/Effects/ArmorRing", PlayerShip.Instance.Transform.Position);
                armorRing.Get<FollowingEffect>()!.Target = PlayerShip.Instance.Transform;
                break;
            case Animation.HideArmor:
                armorRing?.Get<FollowingEffect>()!.Detach();
                armorRing = null;
                break;
        }
    }

    void SlideTopBar(Animation animation)
    {
        topBarState = animation;
        bool isShown = animation == Animation.ShowTopBar;
        Tweens.StopAll(TopBar);
        Vector2 target = isShown ? topBarPosition : topBarPosition + new Vector2(0, SlideHeight);
        TopBar
            .TweenAnchoredPosition(target, SlideSeconds)
            .Ease(isShown ? Ease.OutQuart : Ease.InQuart)
            .RunWhilePaused();
    }

    void FlashAtHit(Animation animation)
    {
        currentFlash = animation;
        Tweens.StopAll(DamageOverlay);
        DamageOverlay.GameObject.SetActive(true);
        DamageOverlay.Color = Color
            .FromHex(animation == Animation.HealthHit ? "#FF3A3A" : "#4AC8FF")
            .WithAlpha(FlashOpacity);
        DamageOverlay
            .TweenAlpha(0, 2 * FlashSeconds)
            .OnComplete(() =>
            {
                currentFlash = Animation.None;
                DamageOverlay.GameObject.SetActive(false);
            });
    }

    public void ShowBonus(UniverseXBooster booster, bool isShown) => ShowBonus(booster, isShown, "icons/upgrade", "");

    public void ShowBonus(PassiveSkillId skill, int? number) =>
        ShowBonus(skill, true, GetIconPath(StoredNames.Get(skill)), $"{number}");

    public void ShowBonus(TalentSkillId talent, bool isShown) =>
        ShowBonus(talent, isShown, GetIconPath(StoredNames.Get(talent)), "");

    static string GetIconPath(string name) => "icons/skill-" + name.ToLowerInvariant().Replace('_', '-');

    /// <summary>Adds, updates or removes an icon. The icons stay in the order in which they were added.</summary>
    void ShowBonus(object bonus, bool isShown, string icon, string text)
    {
        int index = shownBonuses.FindIndex(item => item.Bonus.Equals(bonus));
        bool isNew = isShown && index < 0;
        if (isNew)
            shownBonuses.Add((bonus, Sprite.Load(icon), text));
        else if (isShown)
            shownBonuses[index] = shownBonuses[index] with { Text = text };
        else if (index >= 0)
            shownBonuses.RemoveAt(index);
        RefreshIcons();
        if (isNew && shownBonuses.Count <= BonusIcons.Count)
            BonusIcons[shownBonuses.Count - 1].Transform.TweenScale(1, PopSeconds).From(1.8f).Ease(Ease.InOutSine);
    }

    void RefreshIcons()
    {
        for (int i = 0; i < BonusIcons.Count; i++)
        {
            BonusIcons[i].GameObject.SetActive(i < shownBonuses.Count);
            if (i >= shownBonuses.Count)
                continue;
            BonusIcons[i].Sprite = shownBonuses[i].Icon;
            BonusIcons[i].GameObject.GetInChildren<Text>()!.Value = shownBonuses[i].Text;
        }
    }
}
