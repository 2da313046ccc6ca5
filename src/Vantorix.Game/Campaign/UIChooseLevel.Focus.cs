using System.Collections;

namespace Vantorix.Game;

// Where the map stands when it opens, and what it shows while it moves.
public partial class UIChooseLevel
{
    const int LevelToTellOfBosses = 24, LevelToTellOfEndless = 36;
    const float Low = -0.2f, High = 1.2f, ItemAt = 0.42f, BeforeNextLevel = 1.4f, FlightToNext = 0.9f;

    /// <summary>Back from a battle the map goes on from there; the first time in a run it travels the last stretch.</summary>
    void FocusMap()
    {
        int played = GAMESTATE.recordlevelPlay;
        if (ItemManager.isBackSelectLV)
        {
            Travel(ItemManager.levelShowRecommend - 4, ItemManager.levelShowRecommend, 1);
            ItemManager.isBackSelectLV = false;
        }
        else if (passlevel < LevelOfScrolling)
        {
            JumpTo(1);
        }
        else if (GAMESTATE.scrollLevelFirstTime)
        {
            Travel(passlevel - 12, passlevel, 2);
        }
        else
        {
            Travel(played - 4, Math.Min(played + 1, GameNumbers.MAX_LEVEL), 1);
        }
    }

    Tween? travel;

    /// <summary>Whoever has moved the map himself looks for something there, and nothing opens over it.</summary>
    bool isTaken;

    void Travel(int from, int to, float seconds)
    {
        JumpTo(from);
        travel = Tween.Value(scroll.Normalized.Y, Shown(to), seconds, y => scroll.Normalized = new Vector2(0, y), GameObject).Ease(Ease.InOutQuad);
    }

    /// <summary>It stands still under the finger, so that a press gets the level it was meant for; whoever moves the map himself is led no further.</summary>
    protected override void Update()
    {
        if (scroll.IsDragged || Input.Wheel != default)
        {
            isTaken = true;
            travel?.Kill();
        }
        else if (Input.PointerHeld)
            travel?.Pause();
        else
            travel?.Play();
    }

    public void JumpTo(int number)
    {
        scroll.Normalized = new Vector2(0, Shown(number));
        ListenerMethod(scroll.Normalized);
    }

    float Shown(int number)
    {
        float window = scroll.Get<UIRect>()!.Height;
        return Math.Clamp((PlaceOf(Math.Clamp(number, 1, maxLevel)).Y - window * ItemAt) / (level.Height - window), 0, 1);
    }

    /// <summary>The ship stands at its level; after a win it flies there from the one before.</summary>
    void PlaceShip()
    {
        fxSelectLV.Transform.SetParent(level.Transform, keepWorld: false);
        fxSelectLV.Anchor = new Vector2(0.5f, 0);
        fxSelectLV.Transform.SetAsLastSibling();
        fxSelectLV.GameObject.SetActive(true);
        Vector2 place = PlaceOf(Math.Clamp(levelInFocus, 1, maxLevel));
        fxSelectLV.AnchoredPosition = place;
        StandBesideTheRoad(place);
        if (!ItemManager.isPassCampaign || levelInFocus <= 1)
            return;
        fxSelectLV.AnchoredPosition = PlaceOf(levelInFocus - 1);
        fxSelectLV.TweenAnchored(place, FlightToNext).Delay(0.15f).Ease(Ease.InOutQuad);
    }

    /// <summary>The next level may lie right above this one.</summary>
    void StandBesideTheRoad(Vector2 place)
    {
        const float Aside = 84, Above = 82, Edge = 250;
        bool isRoadToTheRight = PlaceOf(Math.Clamp(levelInFocus + 1, 1, maxLevel)).X >= place.X;
        float side = Math.Abs(place.X) > Edge ? -MathF.Sign(place.X) : isRoadToTheRight ? -1 : 1;
        fxSelectLV.Transform.Find("Marker")!.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(side * Aside, Above);
    }

    /// <summary>Levels outside the view are switched off.</summary>
    void ListenerMethod(Vector2 value)
    {
        float window = scroll.Get<UIRect>()!.Height, bottom = value.Y * (level.Height - window);
        for (int i = 0; i < maxLevel; i++)
        {
            float y = (PlaceOf(i + 1).Y - bottom) / window;
            bool isSeen = y is > Low and < High;
            if (listLevel[i].GameObject.ActiveSelf != isSeen)
                listLevel[i].GameObject.SetActive(isSeen);
        }
        sky?.Show(MenuSky.RegionOf((bottom + window / 2 - Below) / Step + 1));
    }

    /// <summary>The player has neither been there nor been told of it.</summary>
    static bool IsNew(string visit, string told) => !FirstVisit.HasBeen(visit) && MGEncryptedData.GetInt(told) == 0;

    static bool IsCovered => PopupManager.Instance.popupStacks.Count > 0 || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;

    /// <summary>After a level was won for the first time, the next one opens by itself. A guide comes before it, and whoever taps that away is led on as well.</summary>
    IEnumerator WaitShowNextLv()
    {
        for (bool isTold = false; ; isTold = true)
        {
            yield return Wait.Seconds(BeforeNextLevel);
            bool looksElsewhere = false;
            yield return Wait.Until(() => (looksElsewhere = isTaken || IsCovered || Input.PointerHeld) || Input.IsAtRest);
            if (!groupCampaign.ActiveSelf)
                yield break;
            // Whoever has opened something himself is not led on, and would never see a guide below it: that waits for his next visit.
            if (IsCovered || looksElsewhere)
            {
                ItemManager.isPassCampaign = false;
                yield break;
            }
            if (isTold || !TellOfMode())
                break;
            yield return Wait.Until(static () => !ItemManager.isTutorial);
        }
        if (!ItemManager.isPassCampaign)
            yield break;
        ItemManager.isPassCampaign = false;
        int next = DecodeData.Get(GAMESTATE.LEVEL, 1);
        if (next < 1 || next > maxLevel)
            yield break;
        Log.Info("--levelRequire:" + next);
        listLevel[next - 1].ClickLevel();
    }

    /// <summary>False if there is none that is new to him.</summary>
    bool TellOfMode()
    {
        if (passlevel >= LevelToTellOfBosses && IsNew(BossVisit, GAMESTATE.FIRST_PLAY_BOSS))
            tutorialMode.ShowTutorial(ModeTutorial.Boss, btnBoss);
        else if (passlevel >= Math.Max(LevelToTellOfEndless, LevelOfEndless) && EndlessLevelGenerator.GetSaveMileStone <= 1 && IsNew(EndlessVisit, GAMESTATE.FIRST_PLAY_ENDLESS))
            tutorialMode.ShowTutorial(ModeTutorial.Endless, btnEndless);
        else
            return false;
        return true;
    }
}
