using System.Collections;

namespace Vantorix.Game;

// Reveals, with or without a list that follows: icons pop up one after another, then their cards appear and count up.
public partial class RewardPopup
{
    const float PopInterval = 0.11f;
    const float HeaderHeight = 84;
    const float NoteHeight = 44;
    const float SkinsHeight = 160;
    const float SkinsY = 222;

    public Transform Rays = null!;
    public Transform BackRays = null!;
    public UIRect ResultPanel = null!;
    public UIRect TotalPanel = null!;
    public UIRect CardArea = null!;
    public UIRect TotalCardArea = null!;

    int shownCount;

    /// <summary>Reveals a reward, without a list to claim.</summary>
    public void RevealOne(RewardType reward)
    {
        Begin(canSkip: false);
        FillRevealSlot(0, reward);
        StartRoutine(PlayRevealOnly());
    }

    /// <summary>Reveals a reward and the gift beside it, without a list to claim.</summary>
    /// <param name="gift">NONE if there is no gift.</param>
    public void RevealWithGift(RewardType reward, RewardType gift, bool isPiece)
    {
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.TaskPopup);
        Begin(canSkip: false);
        IsRevealing = true;
        PieceMark.SetActive(isPiece);
        FillRevealSlot(0, reward);
        if (gift != RewardType.None)
            FillRevealSlot(1, gift);
        StartRoutine(PlayRevealOnly());
    }

    /// <summary>Shows a reward in the slot, which becomes the last one.</summary>
    void FillRevealSlot(int index, RewardType id)
    {
        RevealImages[index].Sprite = Rewards.FindIcon(id);
        RevealImages[index].GameObject.SetActive(true);
        shownCount = index + 1;
    }

    IEnumerator PlayRevealOnly()
    {
        ShowReveal();
        yield return Wait.RealSeconds(RevealSeconds);
        RevealPanel.SetActive(false);
        Backdrop.SetActive(false);
        IsRevealing = false;
    }

    void ShowReveal()
    {
        Backdrop.SetActive(true);
        RevealPanel.SetActive(true);
        RotateRays(Rays, 360, 14);
        RotateRays(BackRays, -360, 20);
        Rays.LocalScale = BackRays.LocalScale = new Vector2(0.2f);
        Rays.TweenScale(1, 0.5f).Ease(Ease.OutBack).RunWhilePaused();
        BackRays.TweenScale(1.25f, 0.7f).Ease(Ease.OutCubic).RunWhilePaused();
        float size = shownCount switch
        {
            1 => 230,
            2 or 3 => 176,
            _ => 130,
        };
        float gap = Math.Min(PopInterval, 0.7f / shownCount);
        foreach ((int i, Vector2 position) in RewardCardLayout.GetPositions(shownCount, size + 30, size + 30).Index())
            PopIn(RevealImages[i], position, size, delay: 0.12f + gap * i);
    }

    static void RotateRays(Transform rays, float degrees, float seconds)
    {
        Tweens.StopAll(rays.GameObject);
        rays.LocalRotation = 0;
        rays.TweenLocalRotation(degrees, seconds, shortest: false).Ease(Ease.Linear).Loops(-1).RunWhilePaused();
    }

    static void PopIn(Image slot, Vector2 place, float size, float delay)
    {
        Tweens.StopAll(slot.GameObject);
        UIRect rect = slot.GameObject.Get<UIRect>()!;
        rect.SizeDelta = new Vector2(size);
        rect.AnchoredPosition = place * 0.2f;
        slot.Transform.LocalScale = Vector2.Zero;
        slot.Effects.Flash = 1;
        slot.Transform.TweenScale(1, 0.34f)
            .Delay(delay)
            .Ease(Ease.OutBack)
            .RunWhilePaused()
            .OnStart(static () => SoundManager.SharedInstance.PlayInterfaceSound("pickup", isOneShot: true));
        rect.TweenAnchoredPosition(place, 0.34f).Delay(delay).Ease(Ease.OutCubic).RunWhilePaused();
        Tween
            .Value(1, 0, 0.35f, flash => slot.Effects.Flash = flash, slot.GameObject)
            .Delay(delay + 0.08f)
            .RunWhilePaused();
    }

    void ShowList()
    {
        Backdrop.SetActive(true);
        RewardCardLayout.Arrange(ListCards, shownCount);
        float headerHeight = Header.IsActiveSelf ? HeaderHeight : 0;
        float noteHeight = NoteText.GameObject.IsActiveSelf ? NoteHeight : 0;
        float skinsHeight = SkinsSection.IsActiveSelf ? SkinsHeight : 0;
        SkinsSection.Get<UIRect>()!.AnchoredPosition = new Vector2(0, SkinsY + noteHeight);
        RewardCardLayout.FitHeight(ResultPanel, CardArea, shownCount, headerHeight, noteHeight + skinsHeight);
        ListPanel.SetActive(true);
        AnnounceNewMode();
        AnimateList(ListPanel, ListCards, shownCount);
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.GiftCollect, isOneShot: true);
    }

    static void AnimateList(GameObject panel, List<RewardCard> cards, int count)
    {
        ControlGroup group = panel.GetOrAdd<ControlGroup>();
        Tweens.StopAll(panel);
        group.Alpha = 0;
        Tween.Value(0, 1, 0.18f, alpha => group.Alpha = alpha, panel).RunWhilePaused();
        panel.Transform.LocalScale = new Vector2(0.9f);
        panel.Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack).RunWhilePaused();
        for (int i = 0; i < count; i++)
        {
            Transform card = cards[i].Transform;
            Tweens.StopAll(card.GameObject);
            card.LocalScale = new Vector2(0.4f);
            card.TweenScale(1, 0.3f).Delay(0.05f * i).Ease(Ease.OutBack).RunWhilePaused();
            cards[i].CountUp(0.12f + 0.05f * i);
        }
    }
}
