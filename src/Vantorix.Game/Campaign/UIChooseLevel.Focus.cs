using System.Collections;

namespace Vantorix.Game;

// Scrolling of the map, and what opens by itself after it.
public partial class UIChooseLevel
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
    void FocusMap()
    {
        int played = GAMESTATE.recordlevelPlay;
        if (ItemManager.isBackSelectLV)
        {
            ScrollMap(ItemManager.levelShowRecommend - 4, ItemManager.levelShowRecommend, 1);
            ItemManager.isBackSelectLV = false;
        }
        else if (passlevel < FirstScrollingLevel)
        {
            JumpTo(1);
        }
        else if (GAMESTATE.scrollLevelFirstTime)
        {
            ScrollMap(passlevel - 12, passlevel, 2);
        }
        else
        {
            ScrollMap(played - 4, Math.Min(played + 1, GameNumbers.MAX_LEVEL), 1);
        }
    }

    Tween? scrollTween;

    /// <summary>Whether the player has scrolled the map. Nothing should open over it then.</summary>
    bool isTaken;

    void ScrollMap(int from, int to, float seconds)
    {
        JumpTo(from);
        ScrollTo(to, seconds);
    }

    void ScrollTo(int number, float seconds)
    {
        scrollTween?.Kill();
        scrollTween = Tween
            .Value(
                scroll.NormalizedPosition.Y,
                ScrollPositionOf(number),
                seconds,
                y => scroll.NormalizedPosition = new Vector2(0, y),
                GameObject
            )
            .Ease(Ease.InOutQuad);
    }

    /// <summary>Scrolls back to the ship. From far away, it skips all but the last few levels.</summary>
    void ReturnToShip()
    {
        const int Farthest = 12;
        float y = Math.Clamp(
            scroll.NormalizedPosition.Y,
            ScrollPositionOf(levelInFocus - Farthest),
            ScrollPositionOf(levelInFocus + Farthest)
        );
        scroll.NormalizedPosition = new Vector2(0, y);
        ScrollTo(levelInFocus, 1);
    }

    /// <summary>
    /// Pauses the automatic scrolling while the pointer is down, so that a click hits the intended level, and stops it
    /// once the player scrolls.
    /// </summary>
    protected override void Update()
    {
        if (scroll.IsDragged || Input.Wheel != default)
        {
            isTaken = true;
            scrollTween?.Kill();
        }
        else if (Input.PointerHeld)
            scrollTween?.Pause();
        else
            scrollTween?.Play();
    }

    public void JumpTo(int number)
    {
        scroll.NormalizedPosition = new Vector2(0, ScrollPositionOf(number));
        ListenerMethod(scroll.NormalizedPosition);
    }

    float ScrollPositionOf(int number)
    {
        float window = scroll.Get<UIRect>()!.Height;
        float y = PositionOf(Math.Clamp(number, 1, maxLevel)).Y;
        return Math.Clamp((y - window * FocusY) / (level.Height - window), 0, 1);
    }

    /// <summary>Places the ship at its level. After a win it flies there from the previous one.</summary>
    void PlaceShip()
    {
        fxSelectLV.Transform.SetParent(level.Transform, keepWorld: false);
        fxSelectLV.Anchor = new Vector2(0.5f, 0);
        fxSelectLV.Transform.SetAsLastSibling();
        fxSelectLV.GameObject.SetActive(true);
        Vector2 place = PositionOf(Math.Clamp(levelInFocus, 1, maxLevel));
        fxSelectLV.AnchoredPosition = place;
        PlaceBesideRoad(place);
        if (!ItemManager.isPassCampaign || levelInFocus <= 1)
            return;
        fxSelectLV.AnchoredPosition = PositionOf(levelInFocus - 1);
        fxSelectLV.TweenAnchored(place, FlightSeconds).Delay(0.15f).Ease(Ease.InOutQuad);
    }

    /// <summary>Puts the ship beside the road, because the next level may be right above this one.</summary>
    void PlaceBesideRoad(Vector2 place)
    {
        const float Aside = 84;
        const float Above = 82;
        const float Edge = 250;
        bool isRoadToTheRight = PositionOf(Math.Clamp(levelInFocus + 1, 1, maxLevel)).X >= place.X;
        float side = isRoadToTheRight ? -1 : 1;
        if (Math.Abs(place.X) > Edge)
            side = -MathF.Sign(place.X);
        UIRect marker = fxSelectLV.Transform.Find("Marker")!.GameObject.Get<UIRect>()!;
        marker.AnchoredPosition = new Vector2(side * Aside, Above);
    }

    /// <summary>Deactivates the levels outside the view, and updates the sky.</summary>
    void ListenerMethod(Vector2 value)
    {
        float window = scroll.Get<UIRect>()!.Height;
        float bottom = value.Y * (level.Height - window);
        for (int i = 0; i < maxLevel; i++)
        {
            float y = (PositionOf(i + 1).Y - bottom) / window;
            bool isSeen = y is > MinVisibleY and < MaxVisibleY;
            if (listLevel[i].GameObject.ActiveSelf != isSeen)
                listLevel[i].GameObject.SetActive(isSeen);
        }
        sky?.Show(MenuSky.RegionOf((bottom + window / 2 - BottomMargin) / LevelDistance + 1));
    }

    /// <summary>Whether the player has neither opened the mode nor been told about it.</summary>
    static bool IsNew(string visitKey, string tutorialKey) =>
        !FirstVisit.HasVisited(visitKey) && MGEncryptedData.GetInt(tutorialKey) == 0;

    static bool IsCovered =>
        PopupManager.Instance.popupStacks.Count > 0 || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;

    /// <summary>
    /// Opens the next level by itself after a first win. If the tutorial of a new mode is due, it comes first, and
    /// closing it leads on as well.
    /// </summary>
    IEnumerator WaitShowNextLv()
    {
        bool hasShownTutorial = false;
        while (true)
        {
            yield return Wait.Seconds(NextLevelDelay);
            bool isBusy = false;
            yield return Wait.Until(() =>
            {
                isBusy = isTaken || IsCovered || Input.PointerHeld;
                return isBusy || Input.IsIdle;
            });
            if (!groupCampaign.ActiveSelf)
                yield break;
            // The player is busy with something else, which would also hide a tutorial. It waits for the next visit.
            if (IsCovered || isBusy)
            {
                ItemManager.isPassCampaign = false;
                yield break;
            }
            if (hasShownTutorial || !ShowModeTutorial())
                break;
            hasShownTutorial = true;
            yield return Wait.Until(static () => !ItemManager.isTutorial);
        }
        if (!ItemManager.isPassCampaign)
            yield break;
        ItemManager.isPassCampaign = false;
        int next = DecodeData.Get(SaveKeys.LEVEL, 1);
        if (next < 1 || next > maxLevel)
            yield break;
        Log.Info("--levelRequire:" + next);
        listLevel[next - 1].ClickLevel();
    }

    /// <summary>Shows the tutorial of a mode that is new to the player. Returns false if there is none.</summary>
    bool ShowModeTutorial()
    {
        if (passlevel >= BossTutorialLevel && IsNew(BossVisit, SaveKeys.FIRST_PLAY_BOSS))
        {
            tutorialMode.ShowTutorial(ModeTutorial.Boss, btnBoss);
            return true;
        }
        bool isEndlessDue =
            passlevel >= Math.Max(EndlessTutorialLevel, EndlessUnlockLevel)
            && EndlessLevelGenerator.GetSaveMileStone <= 1
            && IsNew(EndlessVisit, SaveKeys.FIRST_PLAY_ENDLESS);
        if (isEndlessDue)
            tutorialMode.ShowTutorial(ModeTutorial.Endless, btnEndless);
        return isEndlessDue;
    }
}
