using System.Collections;

namespace Vantorix.Game;

// Where the map scrolls when it opens, and what happens then: after a win, the ship flies to the next level, which
// opens by itself.
public partial class CampaignMap
{
    const int BossIntroductionLevel = 24;
    const int EndlessIntroductionLevel = 36;

    // Heights in the window, from 0 at the bottom to 1 at the top.
    const float MinVisibleY = -0.2f;
    const float MaxVisibleY = 1.2f;
    const float FocusY = 0.42f;

    const float NextLevelDelay = 1.4f;
    const float FlightSeconds = 0.9f;

    // Number of levels that scroll past before the map stops.
    const int ShortScroll = 4;
    const int LongScroll = 12;

    Tween? scrollTween;

    /// <summary>Whether the player has scrolled the map. Nothing should open over it then.</summary>
    bool hasPlayerScrolled;

    /// <summary>
    /// Scrolls to the level after the one just played. If none was played since the game was started, scrolls to the
    /// highest open one. Another screen may have asked for a certain level instead.
    /// </summary>
    void ScrollToFocus()
    {
        int playedLevel = LastBattle.PlayedLevel;
        if (NextScreen.ShouldReturnToLevelMap)
        {
            int level = NextScreen.LevelOnMap;
            ScrollFromTo(level - ShortScroll, level, seconds: 1);
            NextScreen.ShouldReturnToLevelMap = false;
        }
        else if (HighestOpenLevel < FirstScrollingLevel)
        {
            ScrollInstantlyTo(1);
        }
        else if (NextScreen.ShouldScrollToLevel)
        {
            ScrollFromTo(HighestOpenLevel - LongScroll, HighestOpenLevel, seconds: 2);
        }
        else
        {
            int nextLevel = Math.Min(playedLevel + 1, GameNumbers.CampaignLevelCount);
            ScrollFromTo(playedLevel - ShortScroll, nextLevel, seconds: 1);
        }
    }

    void ScrollFromTo(int fromLevel, int toLevel, float seconds)
    {
        ScrollInstantlyTo(fromLevel);
        ScrollTo(toLevel, seconds);
    }

    void ScrollTo(int level, float seconds)
    {
        scrollTween?.Stop();
        scrollTween = Tween
            .Value(
                Scroll.ScrollPosition.Y,
                GetScrollPosition(level),
                seconds,
                y => Scroll.ScrollPosition = new Vector2(0, y),
                GameObject
            )
            .Ease(Ease.InOutQuad);
    }

    /// <summary>Scrolls back to the ship. From far away, it skips all but the last few levels.</summary>
    void ReturnToShip()
    {
        float y = Math.Clamp(
            Scroll.ScrollPosition.Y,
            GetScrollPosition(FocusedLevel - LongScroll),
            GetScrollPosition(FocusedLevel + LongScroll)
        );
        Scroll.ScrollPosition = new Vector2(0, y);
        ScrollTo(FocusedLevel, seconds: 1);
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
        else if (Input.IsPointerHeld)
        {
            scrollTween?.Pause();
        }
        else
        {
            scrollTween?.Resume();
        }
    }

    public void ScrollInstantlyTo(int level)
    {
        Scroll.ScrollPosition = new Vector2(0, GetScrollPosition(level));
        UpdateVisibleLevels(Scroll.ScrollPosition);
    }

    /// <summary>Returns the scroll position, 0 to 1, at which the level is where the player looks first.</summary>
    float GetScrollPosition(int level)
    {
        float windowHeight = Scroll.Get<UIRect>()!.Height;
        float y = GetPosition(Math.Clamp(level, 1, LevelCount)).Y;
        return Math.Clamp((y - windowHeight * FocusY) / (LevelContainer.Height - windowHeight), 0, 1);
    }

    /// <summary>
    /// Places the marker with the ship at its level. After a win it flies there from the previous one.
    /// </summary>
    void PlaceMarker()
    {
        ShipMarker.Transform.SetParent(LevelContainer.Transform, keepWorld: false);
        ShipMarker.Anchor = new Vector2(0.5f, 0);
        ShipMarker.Transform.SetAsLastSibling();
        ShipMarker.GameObject.SetActive(true);
        Vector2 place = GetPosition(Math.Clamp(FocusedLevel, 1, LevelCount));
        ShipMarker.AnchoredPosition = place;
        MoveShipBesideRoad(place);
        if (!LastBattle.HasPassedLevel || FocusedLevel <= 1)
            return;
        ShipMarker.AnchoredPosition = GetPosition(FocusedLevel - 1);
        ShipMarker.TweenAnchoredPosition(place, FlightSeconds).Delay(0.15f).Ease(Ease.InOutQuad);
    }

    /// <summary>
    /// Moves the ship within its marker, so that it hovers beside the road. The next level may be right above this one.
    /// </summary>
    void MoveShipBesideRoad(Vector2 place)
    {
        const float Aside = 84;
        const float Above = 82;
        const float Edge = 250;
        bool isRoadToTheRight = GetPosition(Math.Clamp(FocusedLevel + 1, 1, LevelCount)).X >= place.X;
        float side = isRoadToTheRight ? -1 : 1;
        // There is no room beyond a level at the edge of the screen.
        if (Math.Abs(place.X) > Edge)
            side = -MathF.Sign(place.X);
        UIRect ship = ShipMarker.Transform.Find("Marker")!.GameObject.Get<UIRect>()!;
        ship.AnchoredPosition = new Vector2(side * Aside, Above);
    }

    /// <summary>Deactivates the levels outside the view, and updates the sky.</summary>
    void UpdateVisibleLevels(Vector2 scrollPosition)
    {
        float windowHeight = Scroll.Get<UIRect>()!.Height;
        float bottom = scrollPosition.Y * (LevelContainer.Height - windowHeight);
        for (int i = 0; i < LevelCount; i++)
        {
            float y = (GetPosition(i + 1).Y - bottom) / windowHeight;
            bool isVisible = y is > MinVisibleY and < MaxVisibleY;
            if (LevelButtons[i].GameObject.IsActiveSelf != isVisible)
                LevelButtons[i].GameObject.SetActive(isVisible);
        }
        float middleLevel = (bottom + windowHeight / 2 - BottomMargin) / LevelDistance + 1;
        Sky?.Show(MenuSky.GetRegion(middleLevel));
    }

    static bool IsCovered =>
        PopupManager.Instance.OpenPopups.Count > 0 || (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen);

    bool IsPlayerBusy => hasPlayerScrolled || IsCovered || Input.IsPointerHeld;

    /// <summary>
    /// After the first win of a level, opens the next one as soon as the player is idle. If the introduction of a new
    /// mode is due, it comes first, and the level opens after it.
    /// </summary>
    IEnumerator OpenNextLevelAfterWin()
    {
        yield return Wait.Seconds(NextLevelDelay);
        yield return Wait.Until(() => IsPlayerBusy || Input.IsIdle);
        if (GiveUpIfPlayerIsBusy())
            yield break;
        if (TryShowModeIntroduction())
        {
            yield return Wait.Until(static () => !OpenScreens.IsModeIntroductionRunning);
            yield return Wait.Seconds(NextLevelDelay);
            yield return Wait.Until(() => IsPlayerBusy || Input.IsIdle);
            if (GiveUpIfPlayerIsBusy())
                yield break;
        }
        if (LastBattle.HasPassedLevel)
            OpenNextLevel();
    }

    /// <summary>
    /// Returns true if the player is doing something else, and must not be interrupted. The introduction then waits for
    /// the next visit, and the next level does not open by itself any more.
    /// </summary>
    bool GiveUpIfPlayerIsBusy()
    {
        if (!CampaignPage.IsActiveSelf)
            return true;
        if (!IsPlayerBusy)
            return false;
        LastBattle.HasPassedLevel = false;
        return true;
    }

    void OpenNextLevel()
    {
        LastBattle.HasPassedLevel = false;
        int nextLevel = ProtectedData.Get(SaveKeys.CampaignLevel, 1);
        if (nextLevel < 1 || nextLevel > LevelCount)
            return;
        Log.Info("The map opens the next level: " + nextLevel);
        LevelButtons[nextLevel - 1].ClickLevel();
    }

    /// <summary>Introduces a mode that is new to the player. Returns false if there is none.</summary>
    bool TryShowModeIntroduction()
    {
        if (HighestOpenLevel >= BossIntroductionLevel && IsModeUntried(BossVisitedKey, SaveKeys.KnowsBossMode))
        {
            ModeIntroduction.Introduce(IntroducedMode.Boss, BossTabButton);
            return true;
        }
        bool isEndlessDue =
            HighestOpenLevel >= Math.Max(EndlessIntroductionLevel, EndlessUnlockLevel)
            && EndlessProgress.StageNumber <= 1
            && IsModeUntried(EndlessVisitedKey, SaveKeys.KnowsEndlessMode);
        if (isEndlessDue)
            ModeIntroduction.Introduce(IntroducedMode.Endless, EndlessTabButton);
        return isEndlessDue;
    }

    /// <summary>Whether the player has neither opened the mode nor been told about it.</summary>
    static bool IsModeUntried(string visitKey, string introducedKey) =>
        !FirstVisit.HasVisited(visitKey) && SaveData.GetInt(introducedKey) == 0;
}
