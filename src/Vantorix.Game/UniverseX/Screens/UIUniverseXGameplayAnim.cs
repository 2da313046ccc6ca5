/*
 * Plays one-off animations by name and keeps a row of bonus icons. Play compares each request with
 * the state it has stored, so callers may repeat a request in every frame without restarting the
 * animation. The top bar, the damage flash and the armour ring each have their own state and do
 * not disturb each other. The public Show overloads turn a booster, passive skill or talent into a
 * key, an icon and a text, and the private one updates the list and redraws the row.
 */
using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

/// <summary>
/// Animated parts of the screen of a run: the flash at a hit, the armour ring, and the icons of active bonuses.
/// </summary>
public sealed class UIUniverseXGameplayAnim : Component
{
    public enum ANIM
    {
        NONE,
        TOPBAR_SHOW,
        TOPBAR_HIDE,
        PLAYER_HP_RECEIVING_DAMAGE,
        PLAYER_ARMOR_RECEIVING_DAMAGE,
        ARMOR_SHOW,
        ARMOR_HIDE,
    }

    const float FlashLight = 0.5f;
    const float FlashSeconds = 0.16f;
    const float PopSeconds = 0.4f;
    const float SlideSeconds = 0.3f;
    const float SlideHeight = 200;

    public Image damageOverlay = null!;

    /// <summary>Wave and time. They start above the screen.</summary>
    public UIRect top = null!;

    /// <summary>The icons. Unused ones are inactive.</summary>
    public List<Image> indicators = [];

    /// <summary>
    /// The key is a boxed enum value. Equals on it compares type and number, so a booster and a
    /// talent with the same number remain separate entries.
    /// </summary>
    readonly List<(object Bonus, Sprite Icon, string Text)> shown = [];
    ANIM gameplayState;
    /// <summary>
    /// Matches the raised position set in Wake, so a first request to hide does nothing and a first
    /// request to show slides the bar in.
    /// </summary>
    ANIM topState = ANIM.TOPBAR_HIDE;
    Vector2 topPosition;
    GameObject? armor;

    protected override void Wake()
    {
        // The position from the layout is the visible one; it must be stored before the bar is
        // moved up.
        topPosition = top.AnchoredPosition;
        top.AnchoredPosition = topPosition + new Vector2(0, SlideHeight);
    }

    public void Play(ANIM anim)
    {
        switch (anim)
        {
            case ANIM.TOPBAR_SHOW or ANIM.TOPBAR_HIDE when topState != anim:
                Slide(anim);
                break;
            // The guard covers both kinds of hit. A second hit of the same kind is ignored until
            // the flash has faded, but one of the other kind replaces it at once.
            case ANIM.PLAYER_HP_RECEIVING_DAMAGE or ANIM.PLAYER_ARMOR_RECEIVING_DAMAGE when gameplayState != anim:
                Flash(anim);
                break;
            case ANIM.ARMOR_SHOW when armor == null:
                armor = Pools.Spawn("UniverseX/Effects/ArmorRing", Player.Instance.Transform.Position);
                armor.Get<MGEffectAttacher>()!.target = Player.Instance.Transform;
                break;
            case ANIM.ARMOR_HIDE:
                // Clearing the field after detaching lets the next ARMOR_SHOW spawn a new ring.
                armor?.Get<MGEffectAttacher>()!.Detach();
                armor = null;
                break;
        }
    }

    void Slide(ANIM anim)
    {
        topState = anim;
        bool isShown = anim == ANIM.TOPBAR_SHOW;
        Tweens.KillAll(top);
        // Unscaled time lets the bar slide even while the game is paused, which is one of the
        // moments when it must hide.
        top.TweenAnchored(isShown ? topPosition : topPosition + new Vector2(0, SlideHeight), SlideSeconds)
            .Ease(isShown ? Ease.OutQuart : Ease.InQuart)
            .Unscaled();
    }

    void Flash(ANIM anim)
    {
        gameplayState = anim;
        // Stops a running fade of the other colour, which would otherwise compete for the
        // overlay's alpha.
        Tweens.KillAll(damageOverlay);
        damageOverlay.GameObject.SetActive(true);
        damageOverlay.Color = Color
            .Hex(anim == ANIM.PLAYER_HP_RECEIVING_DAMAGE ? "#FF3A3A" : "#4AC8FF")
            .WithAlpha(FlashLight);
        damageOverlay
            .TweenAlpha(0, 2 * FlashSeconds)
            .OnComplete(() =>
            {
                gameplayState = ANIM.NONE;
                damageOverlay.GameObject.SetActive(false);
            });
    }

    public void Show(BOOSTER booster, bool on) => Show(booster, on, "icons/upgrade", "");

    /// <summary>
    /// Passes true in each case, so a passive skill's icon is not removed through this overload. A
    /// negative value shows no number, but 0 is shown.
    /// </summary>
    public void Show(PASSIVE_SKILL skill, int value) =>
        Show(skill, true, Icon(skill.ToString()), value < 0 ? "" : $"{value}");

    public void Show(TALENT_SKILL talent, bool on) => Show(talent, on, Icon(talent.ToString()), "");

    static string Icon(string name) => "icons/skill-" + name.ToLowerInvariant().Replace('_', '-');

    /// <summary>Adds, updates or removes an icon. The icons stay in the order in which they were added.</summary>
    void Show(object bonus, bool on, string icon, string text)
    {
        // Taken before the list changes, because the pop at the end needs to know whether the
        // bonus was new. Switching off a bonus that is not listed changes nothing.
        int index = shown.FindIndex(item => item.Bonus.Equals(bonus));
        if (index >= 0 && !on)
            shown.RemoveAt(index);
        else if (index >= 0)
            shown[index] = shown[index] with { Text = text };
        else if (on)
            shown.Add((bonus, Sprite.Load(icon), text));
        // Redraws the whole row, as a removal shifts later icons. Bonuses beyond the last
        // indicator stay in the list and appear once an earlier one goes.
        for (int i = 0; i < indicators.Count; i++)
        {
            indicators[i].GameObject.SetActive(i < shown.Count);
            if (i >= shown.Count)
                continue;
            indicators[i].Sprite = shown[i].Icon;
            indicators[i].GameObject.GetInChildren<Text>()!.Value = shown[i].Text;
        }
        if (on && index < 0 && shown.Count <= indicators.Count)
            indicators[shown.Count - 1].Transform.TweenScale(1, PopSeconds).From(1.8f).Ease(Ease.InOutSine);
    }
}
