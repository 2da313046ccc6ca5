using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows the event's prize board. The light that jumps around is only an animation: everything is paid before it
/// starts.
/// </summary>
public sealed class BigEventMatrix : Component, IBackStep
{
    const float HopSeconds = 0.09f;
    const float LandingSeconds = 0.35f;
    const float Leap = 1.18f;
    const int HopsOfOne = 10;
    const int HopsOfTen = 3;

    public StageCell[] places = [];
    public StageBar stages = null!;
    public GameObject light = null!;
    public Button btnTurn1 = null!;
    public Button btnTurn10 = null!;
    public Text txtCost1 = null!;
    public Text txtCost10 = null!;

    /// <summary>
    /// During ten turns, the number of the current one; otherwise the number of turns after which the main prize is
    /// certain.
    /// </summary>
    public Text txtTurn = null!;

    bool isRunning;

    /// <summary>
    /// Whether the light is moving. Players should not leave meanwhile, because they would miss what they have won.
    /// </summary>
    public bool IsRunning => isRunning;

    /// <summary>While the light is moving, the back key only closes popups above the board, such as the shop.</summary>
    bool IBackStep.GoBack()
    {
        if (isRunning)
            PopupManager.Instance.CloseTop();
        return isRunning;
    }

    /// <summary>Called when the number of coins has changed, with the rewards if there are any.</summary>
    public Action<RewardList?> Paid { get; set; } = static _ => { };

    /// <summary>Opens the tab where coins are sold.</summary>
    public Action GoToCoins { get; set; } = static () => { };

    public void Refresh()
    {
        if (isRunning)
            return;
        PlainPrice.Show(txtCost1, TypeRewardAll.COIN_EVENT, EventMatrix.CostOfOne);
        PlainPrice.Show(txtCost10, TypeRewardAll.COIN_EVENT, EventMatrix.CostOfTen);
        txtTurn.Value = EventMatrix.IsSkinOwned ? "" : Localize("event_board_sure", EventMatrix.MaxMisses + 1);
        for (int i = 0; i < places.Length; i++)
            ShowPlace(i);
        stages.Show(
            EventMatrix.Turns,
            [.. Enumerable.Range(0, EventMatrix.Stages.Length).Select(CreateStage)],
            stage => Paid(EventMatrix.Collect(stage))
        );
    }

    static Stage CreateStage(int index)
    {
        (int turns, _, int points) = EventMatrix.Stages[index];
        Prize prize = EventMatrix.PrizeOfStage(index);
        return new Stage(turns, prize, EventMatrix.IsCollected(index), EventMatrix.CanCollect(index))
        {
            LockedTextKey = prize.IsPiece ? "event_board_points" : "event_board_turns",
            Label = points > 0 && !EventMatrix.IsSkinOwned ? $"+{points}" : "",
        };
    }

    void ShowPlace(int place)
    {
        int points = EventMatrix.Points(place);
        int neededPoints = EventMatrix.NeedsOf(place);
        places[place]
            .Show(
                EventMatrix.PrizeOf(place),
                TaskState.Open,
                () => Explain(EventMatrix.PrizeOf(place), neededPoints - points),
                neededPoints > 1 ? $"{points}/{neededPoints}" : ""
            );
    }

    /// <summary>
    /// Explains a prize and how often the light must still land there. Does nothing while the light is moving, so that
    /// no popup covers it.
    /// </summary>
    void Explain(Prize prize, int missing)
    {
        if (!isRunning)
            UIItemInfo.Show(prize.Info with { Kind = Localize("event_board_needs", missing) }, prize.Icon);
    }

    public void ClickOne() => Run(false);

    public void ClickTen() => Run(true);

    void Run(bool isTen)
    {
        SoundManager.PlayClick();
        if (isRunning)
            return;
        if (EventMatrix.Run(isTen) is not { } run)
        {
            DialogConfirm.Instance.Show(Localize("event_few_coins"), GoToCoins);
            return;
        }
        MGEncryptedData.Save(false);
        // From here on, Refresh does nothing, so the board does not reveal the rewards too early.
        SetRunning(true);
        Paid(null);
        StartRoutine(Move(run.Landings, run.Rewards));
    }

    IEnumerator Move(IReadOnlyList<int> landings, RewardList rewards)
    {
        int turn = 0;
        foreach (int landing in landings)
        {
            if (landings.Count > 1)
                txtTurn.Value = $"{++turn}/{landings.Count}";
            int hops = landings.Count > 1 ? HopsOfTen : HopsOfOne;
            for (int hop = 0; hop < hops; hop++)
            {
                LightUp(Rng.Range(0, places.Length));
                yield return Wait.RealSeconds(HopSeconds);
            }
            LightUp(landing);
            Transform place = places[landing].Transform;
            place.LocalScale = new Vector2(Leap);
            place.TweenScale(1, LandingSeconds).Ease(Ease.OutBack).Unscaled();
            yield return Wait.RealSeconds(LandingSeconds);
        }
        SetRunning(false);
        Refresh();
        if (rewards.Ids.Count > 0)
            Paid(rewards);
        else
            ToastManager.instance.Show(Localize("event_board_point"));
    }

    void LightUp(int place)
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_MINI_FLY);
        const float Size = 118;
        const float SizeOnMainPrize = 226;
        UIRect rect = light.Get<UIRect>()!;
        rect.AnchoredPosition = places[place].GameObject.Get<UIRect>()!.AnchoredPosition;
        rect.SizeDelta = new Vector2(place == EventMatrix.Main ? SizeOnMainPrize : Size);
    }

    void SetRunning(bool isOn)
    {
        isRunning = isOn;
        light.SetActive(isOn);
        btnTurn1.Interactable = !isOn;
        btnTurn10.Interactable = !isOn;
    }
}
