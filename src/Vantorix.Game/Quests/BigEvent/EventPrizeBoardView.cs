using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows the event's prize board, whose rules are in <see cref="EventPrizeBoard"/>. The light that jumps around is only
/// an animation: everything is paid before it starts.
/// </summary>
public sealed class EventPrizeBoardView : Component, IBackStep
{
    const float HopSeconds = 0.09f;
    const float LandingSeconds = 0.35f;
    const float LandingScale = 1.18f;
    const int SingleTurnHops = 10;
    const int SeriesTurnHops = 3;
    const float MarkerSize = 118;
    const float MarkerSizeOnMainPrize = 226;

    public StageCell[] PrizeCells = [];
    public StageBar StageBar = null!;
    public GameObject LightMarker = null!;
    public Button OneTurnButton = null!;
    public Button TenTurnsButton = null!;
    public Text OneTurnPriceText = null!;
    public Text TenTurnsPriceText = null!;

    /// <summary>
    /// During ten turns, the number of the current one; otherwise the number of turns after which the main prize is
    /// certain.
    /// </summary>
    public Text TurnText = null!;

    /// <summary>
    /// Whether the light is moving. Players should not leave meanwhile, because they would miss what they have won.
    /// </summary>
    public bool IsRunning { get; private set; }

    /// <summary>While the light is moving, the back key only closes popups above the board, such as the shop.</summary>
    bool IBackStep.GoBack()
    {
        if (IsRunning)
            PopupManager.Instance.TryHideTopPopup();
        return IsRunning;
    }

    /// <summary>Called when the number of coins has changed, with the rewards if there are any.</summary>
    public Action<RewardList?> OnCoinsChanged { get; set; } = static _ => { };

    /// <summary>Opens the tab where coins are sold.</summary>
    public Action OpenCoinShop { get; set; } = static () => { };

    public void Refresh()
    {
        if (IsRunning)
            return;
        PlainPrice.Show(OneTurnPriceText, RewardType.EventCoin, EventPrizeBoard.CoinsForOneTurn);
        PlainPrice.Show(TenTurnsPriceText, RewardType.EventCoin, EventPrizeBoard.CoinsForTenTurns);
        int turnsUntilMainPrize = EventPrizeBoard.MissesBeforeMainPrize + 1;
        TurnText.Value = EventPrizeBoard.IsSkinOwned ? "" : Localize("event_board_sure", turnsUntilMainPrize);
        for (int i = 0; i < PrizeCells.Length; i++)
            ShowPrizeCell(i);
        StageBar.Show(
            EventPrizeBoard.TurnCount,
            [.. Enumerable.Range(0, EventPrizeBoard.Stages.Length).Select(CreateStage)],
            stage => OnCoinsChanged(EventPrizeBoard.ClaimStage(stage))
        );
    }

    static Stage CreateStage(int index)
    {
        (int turns, _, int points) = EventPrizeBoard.Stages[index];
        Prize prize = EventPrizeBoard.GetStagePrize(index);
        return new Stage(turns, prize, EventPrizeBoard.IsStageClaimed(index), EventPrizeBoard.CanClaimStage(index))
        {
            LockedTextKey = prize.IsPiece ? "event_board_points" : "event_board_turns",
            Label = points > 0 && !EventPrizeBoard.IsSkinOwned ? $"+{points}" : "",
        };
    }

    /// <summary>Shows a prize with its points, if it needs more than one.</summary>
    void ShowPrizeCell(int place)
    {
        int points = EventPrizeBoard.GetPoints(place);
        int neededPoints = EventPrizeBoard.GetNeededPoints(place);
        PrizeCells[place]
            .Show(
                EventPrizeBoard.GetPrize(place),
                TaskState.Open,
                () => Explain(EventPrizeBoard.GetPrize(place), neededPoints - points),
                neededPoints > 1 ? $"{points}/{neededPoints}" : ""
            );
    }

    /// <summary>
    /// Explains a prize and how often the light must still land there. Does nothing while the light is moving, so that
    /// no popup covers it.
    /// </summary>
    void Explain(Prize prize, int missingPoints)
    {
        if (!IsRunning)
            ItemInfoPopup.Show(prize.Info with { Type = Localize("event_board_needs", missingPoints) }, prize.Icon);
    }

    public void ClickOne() => PayAndPlay(isTen: false);

    public void ClickTen() => PayAndPlay(isTen: true);

    void PayAndPlay(bool isTen)
    {
        SoundManager.PlayClick();
        if (IsRunning)
            return;
        if (EventPrizeBoard.PayAndPlayTurns(isTen) is not { } result)
        {
            ConfirmPopup.Instance.Show(Localize("event_few_coins"), OpenCoinShop);
            return;
        }
        SaveData.Save();
        // From here on, Refresh does nothing, so the board does not reveal the rewards too early.
        SetRunning(true);
        OnCoinsChanged(null);
        StartRoutine(MoveLight(result.Landings, result.Rewards));
    }

    /// <summary>Lets the light jump around and land once for each turn. Then shows the rewards.</summary>
    IEnumerator MoveLight(IReadOnlyList<int> landings, RewardList rewards)
    {
        bool isSeries = landings.Count > 1;
        int hops = isSeries ? SeriesTurnHops : SingleTurnHops;
        int turn = 0;
        foreach (int landing in landings)
        {
            turn++;
            if (isSeries)
                TurnText.Value = $"{turn}/{landings.Count}";
            for (int hop = 0; hop < hops; hop++)
            {
                LightUp(GameRandom.Range(0, PrizeCells.Length));
                yield return Wait.RealSeconds(HopSeconds);
            }
            LightUp(landing);
            Transform cell = PrizeCells[landing].Transform;
            cell.LocalScale = new Vector2(LandingScale);
            cell.TweenScale(1, LandingSeconds).Ease(Ease.OutBack).RunWhilePaused();
            yield return Wait.RealSeconds(LandingSeconds);
        }
        SetRunning(false);
        Refresh();
        if (rewards.Ids.Count > 0)
            OnCoinsChanged(rewards);
        else
            ToastManager.Instance.Show(Localize("event_board_point"));
    }

    void LightUp(int place)
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.DroneFlight);
        UIRect rect = LightMarker.Get<UIRect>()!;
        rect.AnchoredPosition = PrizeCells[place].GameObject.Get<UIRect>()!.AnchoredPosition;
        rect.SizeDelta = new Vector2(place == EventPrizeBoard.MainPlace ? MarkerSizeOnMainPrize : MarkerSize);
    }

    void SetRunning(bool isNowRunning)
    {
        IsRunning = isNowRunning;
        LightMarker.SetActive(isNowRunning);
        OneTurnButton.Interactable = !isNowRunning;
        TenTurnsButton.Interactable = !isNowRunning;
    }
}
