/*
 * Plays the reveal and the list on slots and cards that were filled before. ShowReveal and
 * ShowList both lay out the first shownCount items, and ShowList sizes the panel by which header
 * and notes are active, so all of these must be set first. The animations stop the old tweens of
 * their object and reset its start values before they add new ones, and they keep running while
 * the game is paused.
 */
using System.Collections;

namespace Vantorix.Game;

// The animations. In a reveal, the icons of the rewards pop up one after another in front of turning rays. After that,
// the list appears and its amounts count up.
public partial class RewardPopup
{
    const float FirstIconDelay = 0.12f;
    const float MaxSecondsBetweenIcons = 0.11f;
    const float MaxSecondsForAllIcons = 0.7f;
    const float IconPopSeconds = 0.34f;
    const float SpaceBetweenIcons = 30;
    const float SecondsBetweenCards = 0.05f;
    const float HeaderHeight = 84;
    const float NoteHeight = 44;
    const float SkinsHeight = 160;
    const float SkinsY = 222;

    public Transform Rays = null!;
    public Transform BackRays = null!;
    public UIRect ResultPanel = null!;
    public UIRect CardArea = null!;

    /// <summary>How many icons and cards are filled.</summary>
    int shownCount;

    /// <summary>Reveals a reward, without a list to claim.</summary>
    public void RevealOne(RewardType reward)
    {
        Begin(canSkip: false);
        FillRevealSlot(0, reward);
        StartRoutine(PlayRevealOnly());
    }

    /// <summary>Shows a reward in the slot, which becomes the last one.</summary>
    void FillRevealSlot(int index, RewardType id)
    {
        RevealImages[index].Sprite = Rewards.FindIcon(id);
        RevealImages[index].GameObject.SetActive(true);
        // Set from the index, not counted up, so slots must be filled in ascending order from 0. A
        // later call with a lower index would drop the higher slots from the layout.
        shownCount = index + 1;
    }

    IEnumerator PlayRevealOnly()
    {
        ShowReveal();
        yield return Wait.RealSeconds(RevealSeconds);
        RevealPanel.SetActive(false);
        Backdrop.SetActive(false);
    }

    void ShowReveal()
    {
        Backdrop.SetActive(true);
        RevealPanel.SetActive(true);
        // Stops all tweens of the rays, so it has to come before the scale tweens below.
        RotateRays(Rays, degrees: 360, seconds: 14);
        RotateRays(BackRays, degrees: -360, seconds: 20);
        Rays.LocalScale = BackRays.LocalScale = new Vector2(0.2f);
        Rays.TweenScale(1, 0.5f).Ease(Ease.OutBack).RunWhilePaused();
        BackRays.TweenScale(1.25f, 0.7f).Ease(Ease.OutCubic).RunWhilePaused();
        float iconSize = shownCount switch
        {
            1 => 230,
            2 or 3 => 176,
            _ => 130,
        };
        float cellSize = iconSize + SpaceBetweenIcons;
        // Up to six icons keep the full 0.11 s. From seven on the gap shrinks, to 0.7 / 10 = 0.07
        // s for ten icons, so that many icons do not prolong the reveal.
        float secondsBetweenIcons = Math.Min(MaxSecondsBetweenIcons, MaxSecondsForAllIcons / shownCount);
        foreach ((int i, Vector2 position) in RewardCardLayout.GetPositions(shownCount, cellSize, cellSize).Index())
            PopIn(RevealImages[i], position, iconSize, delay: FirstIconDelay + secondsBetweenIcons * i);
    }

    static void RotateRays(Transform rays, float degrees, float seconds)
    {
        Tweens.StopAll(rays.GameObject);
        rays.LocalRotation = 0;
        // A full turn ends at the angle where it began, so the endless loop shows no jump. The
        // shortest way to that angle would be no turn at all.
        rays.TweenLocalRotation(degrees, seconds, shortest: false).Ease(Ease.Linear).Loops(-1).RunWhilePaused();
    }

    /// <summary>Lets an icon fly from the centre to its place, while it grows and flashes.</summary>
    static void PopIn(Image slot, Vector2 place, float size, float delay)
    {
        Tweens.StopAll(slot.GameObject);
        UIRect rect = slot.GameObject.Get<UIRect>()!;
        rect.SizeDelta = new Vector2(size);
        rect.AnchoredPosition = place * 0.2f;
        slot.Transform.LocalScale = Vector2.Zero;
        slot.Effects.Flash = 1;
        slot.Transform.TweenScale(1, IconPopSeconds)
            .Delay(delay)
            .Ease(Ease.OutBack)
            .RunWhilePaused()
            .OnStart(static () => SoundManager.Instance.PlayInterfaceSound("pickup", isOneShot: true));
        rect.TweenAnchoredPosition(place, IconPopSeconds).Delay(delay).Ease(Ease.OutCubic).RunWhilePaused();
        // The flash stays at 1 until 0.08 s after the icon starts to grow, because at scale 0 it
        // could not be seen.
        Tween
            .Value(1, 0, 0.35f, flash => slot.Effects.Flash = flash, slot.GameObject)
            .Delay(delay + 0.08f)
            .RunWhilePaused();
    }

    void ShowList()
    {
        Backdrop.SetActive(true);
        RewardCardLayout.Arrange(ListCards, shownCount);
        // Hidden sections add no height. Two rows of cards with only a note need 76 + 0 + 2 × 186
        // + 44 + 150 = 642.
        float headerHeight = Header.IsActiveSelf ? HeaderHeight : 0;
        float noteHeight = NoteText.GameObject.IsActiveSelf ? NoteHeight : 0;
        float skinsHeight = SkinsSection.IsActiveSelf ? SkinsHeight : 0;
        SkinsSection.Get<UIRect>()!.AnchoredPosition = new Vector2(0, SkinsY + noteHeight);
        RewardCardLayout.FitHeight(ResultPanel, CardArea, shownCount, headerHeight, noteHeight + skinsHeight);
        ListPanel.SetActive(true);
        AnnounceNewMode();
        AnimateList();
        SoundManager.Instance.PlayInterfaceSound(Sounds.GiftCollect, isOneShot: true);
    }

    void AnimateList()
    {
        ControlGroup group = ListPanel.GetOrAdd<ControlGroup>();
        // The fade below is tied to ListPanel, so this also ends an earlier one that would go on
        // changing the alpha.
        Tweens.StopAll(ListPanel);
        group.Alpha = 0;
        Tween.Value(0, 1, 0.18f, alpha => group.Alpha = alpha, ListPanel).RunWhilePaused();
        ListPanel.Transform.LocalScale = new Vector2(0.9f);
        ListPanel.Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack).RunWhilePaused();
        for (int i = 0; i < shownCount; i++)
        {
            Transform card = ListCards[i].Transform;
            Tweens.StopAll(card.GameObject);
            card.LocalScale = new Vector2(0.4f);
            card.TweenScale(1, 0.3f).Delay(SecondsBetweenCards * i).Ease(Ease.OutBack).RunWhilePaused();
            // Starts 0.12 s after the card begins to grow, so the number runs when it can be read.
            ListCards[i].CountUp(0.12f + SecondsBetweenCards * i);
        }
    }
}
