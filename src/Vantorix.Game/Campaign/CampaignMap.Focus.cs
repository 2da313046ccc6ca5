using System.Collections;

namespace Vantorix.Game;

// Scrolling of the map, and what opens by itself after it.
public partial class CampaignMap
{
    const int BossTutorialLevel = 24;
    const int EndlessTutorialLevel = 36;
    const float MinVisibleY = -0.2f;
    const float MaxVisibleY = 1.2f;
    const float FocusY = 0.42f;
    const float NextLevelDelay = 1.4f;
    const float FlightSeconds = 0.9f;

    /// <summary>
    /// Scrolls to the level after the one just played, or on the first visit of a run to the highest open one. Another
    /// screen may have asked for a certain level instead.
    /// </summary>
    void ScrollToFocus()
    {
        int played = GameState.LastPlayedLevel;
        if (PlayerState.ShouldReturnToLevelMap)
        {
            ScrollFromTo(PlayerState.LevelShownFirst - 4, PlayerState.LevelShownFirst, 1);
            PlayerState.ShouldReturnToLevelMap = false;
        }
        else if (HighestOpenLevel < FirstScrollingLevel)
        {
            ScrollInstantlyTo(1);
        }
        else if (GameState.ShouldScrollToLevel)
        {
            ScrollFromTo(HighestOpenLevel - 12, HighestOpenLevel, 2);
        }
        else
        {
            ScrollFromTo(played - 4, Math.Min(played + 1, GameNumbers.CampaignLevelCount), 1);
        }
    }

    Tween? scrollTween;

    /// <summary>Whether the player has scrolled the map. Nothing should open over it then.</summary>
    bool hasPlayerScrolled;

    void ScrollFromTo(int from, int to, float seconds)
    {
        ScrollInstantlyTo(from);
        ScrollTo(to, seconds);
    }

    void ScrollTo(int number, float seconds)
    {
        scrollTween?.Stop();
        scrollTween = Tween
            .Value(
                Scroll.ScrollPosition.Y,
                ScrollPositionOf(number),
                seconds,
                y => Scroll.ScrollPosition = new Vector2(0, y),
                GameObject
            )
            .Ease(Ease.InOutQuad);
    }

    /// <summary>Scrolls back to the ship. From far away, it skips all but the last few levels.</summary>
    void ReturnToShip()
    {
        const int Farthest = 12;
        float y = Math.Clamp(
            Scroll.ScrollPosition.Y,
            ScrollPositionOf(FocusedLevel - Farthest),
            ScrollPositionOf(FocusedLevel + Farthest)
        );
        Scroll.ScrollPosition = new Vector2(0, y);
        ScrollTo(FocusedLevel, 1);
    }

    /// <summary>
    /// Pauses the automatic scrolling while the pointer is down, so that a click hits the intended level, and stops it
    /// once the player scrolls.
    /// </summary>
    protected override void Update()
    {
        if (Scroll.IsDragged || Input.Wheel != default)
        {
            hasPlayerScrolled = true;
            scrollTween?.Stop();
        }
        else if (Input.PointerHeld)
            scrollTween?.Pause();
        else
            scrollTween?.Resume();
    }

    public void ScrollInstantlyTo(int number)
    {
        Scroll.ScrollPosition = new Vector2(0, ScrollPositionOf(number));
        UpdateVisibleLevels(Scroll.ScrollPosition);
    }

    float ScrollPositionOf(int number)
    {
        float window = Scroll.Get<UIRect>()!.Height;
        float y = PositionOf(Math.Clamp(number, 1, LevelCount)).Y;
        return Math.Clamp((y - window * FocusY) / (LevelContainer.Height - window), 0, 1);
    }

    /// <summary>Places the ship at its level. After a win it flies there from the previous one.</summary>
    void PlaceShip()
    {
        ShipMarker.Transform.SetParent(LevelContainer.Transform, keepWorld: false);
        ShipMarker.Anchor = new Vector2(0.5f, 0);
        ShipMarker.Transform.SetAsLastSibling();
        ShipMarker.GameObject.SetActive(true);
        Vector2 place = PositionOf(Math.Clamp(FocusedLevel, 1, LevelCount));
        ShipMarker.AnchoredPosition = place;
        PlaceBesideRoad(place);
        if (!PlayerState.HasJustPassedLevel || FocusedLevel <= 1)
            return;
        ShipMarker.AnchoredPosition = PositionOf(FocusedLevel - 1);
        ShipMarker.TweenAnchoredPosition(place, FlightSeconds).Delay(0.15f).Ease(Ease.InOutQuad);
    }

    /// <summary>Puts the ship beside the road, because the next level may be right above this one.</summary>
    void PlaceBesideRoad(Vector2 place)
    {
        const float Aside = 84;
        const float Above = 82;
        const float Edge = 250;
        bool isRoadToTheRight = PositionOf(Math.Clamp(FocusedLevel + 1, 1, LevelCount)).X >= place.X;
        float side = isRoadToTheRight ? -1 : 1;
        if (Math.Abs(place.X) > Edge)
            side = -MathF.Sign(place.X);
        UIRect marker = ShipMarker.Transform.Find("Marker")!.GameObject.Get<UIRect>()!;
        marker.AnchoredPosition = new Vector2(side * Aside, Above);
    }

    /// <summary>Deactivates the levels outside the view, and updates the sky.</summary>
    void UpdateVisibleLevels(Vector2 value)
    {
        float window = Scroll.Get<UIRect>()!.Height;
        float bottom = value.Y * (LevelContainer.Height - window);
        for (int i = 0; i < LevelCount; i++)
        {
            float y = (PositionOf(i + 1).Y - bottom) / window;
            bool isSeen = y is > MinVisibleY and < MaxVisibleY;
            if (LevelButtons[i].GameObject.IsActiveItself != isSeen)
                LevelButtons[i].GameObject.SetActive(isSeen);
        }
        Sky?.Show(MenuSky.RegionOf((bottom + window / 2 - BottomMargin) / LevelDistance + 1));
    }

    /// <summary>Whether the player has neither opened the mode nor been told about it.</summary>
    static bool IsModeUntried(string visitKey, string tutorialKey) =>
        !FirstVisit.HasVisited(visitKey) && SaveData.GetInt(tutorialKey) == 0;

    static bool IsCovered =>
        PopupManager.Instance.OpenPopups.Count > 0 || RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;

    /// <summary>
    /// Opens the next level by itself after a first win. If the tutorial of a new mode is due, it comes first, and
    /// closing it leads on as well.
    /// </summary>
    IEnumerator OpenNextLevelAfterWin()
    {
        bool hasShownTutorial = false;
        while (true)
        {
            yield return Wait.Seconds(NextLevelDelay);
            bool isBusy = false;
            yield return Wait.Until(() =>
            {
                isBusy = hasPlayerScrolled || IsCovered || Input.PointerHeld;
                return isBusy || Input.IsIdle;
            });
            if (!CampaignPage.IsActiveItself)
                yield break;
            // The player is busy with something else, which would also hide a tutorial. It waits for the next visit.
            if (IsCovered || isBusy)
            {
                PlayerState.HasJustPassedLevel = false;
                yield break;
            }
            if (hasShownTutorial || !ShowModeTutorial())
                break;
            hasShownTutorial = true;
            yield return Wait.Until(static () => !PlayerState.IsTutorialRunning);
        }
        if (!PlayerState.HasJustPassedLevel)
            yield break;
        PlayerState.HasJustPassedLevel = false;
        int next = ProtectedData.Get(SaveKeys.CampaignLevel, 1);
        if (next < 1 || next > LevelCount)
            yield break;
        Log.Info("--levelRequire:" + next);
        LevelButtons[next - 1].ClickLevel();
    }

    /// <summary>Shows the tutorial of a mode that is new to the player. Returns false if there is none.</summary>
    bool ShowModeTutorial()
    {
        if (HighestOpenLevel >= BossTutorialLevel && IsModeUntried(BossVisitedKey, SaveKeys.HasPlayedBossChallenge))
        {
            ModeIntroduction.IntroduceOnce(IntroducedMode.Boss, BossTabButton);
            return true;
        }
        bool isEndlessDue =
            HighestOpenLevel >= Math.Max(EndlessTutorialLevel, EndlessUnlockLevel)
            && EndlessLevelGenerator.StageNumber <= 1
            && IsModeUntried(EndlessVisitedKey, SaveKeys.HasPlayedEndless);
        if (isEndlessDue)
            ModeIntroduction.IntroduceOnce(IntroducedMode.Endless, EndlessTabButton);
        return isEndlessDue;
    }
}
