using System.Collections;

namespace Vantorix.Game;

/// <summary>The pilots in a battle: their portraits, and the pickups that a complete squad sends.</summary>
public sealed class BattlePilots : Component
{
    const float AboveView = 8;
    const float DronePeriod = 30;
    const float MiraclePeriod = 60;

    /// <summary>The captain first.</summary>
    public Image[] portraits = [];

    protected override void Wake() => UIGameplay.instance!.pilotSquadActive = PilotManager.GetActiveSquad();

    protected override void Start()
    {
        GameManager battle = GameManager.Instance;
        if (battle.survival || battle.isUniverseX)
        {
            ItemManager.isActivePilot = false;
            PilotManager.ResetPilotIndex();
        }
        ShowPortraits();
        if (MatchFlow.Current != null)
            MovePortraitsAside();
        if (!battle.bossRush)
            StartSquadDrops(battle);
        UIGameplay.OnPlayerRevived += StrengthenRevivedShip;
    }

    protected override void OnDestroy() => UIGameplay.OnPlayerRevived -= StrengthenRevivedShip;

    void ShowPortraits()
    {
        (bool Flies, int Pilot)[] seats =
        [
            (true, PilotManager.GetPilotUsing()),
            (ItemManager.isActiveCoPilot1, PilotManager.GetCoPilotUsing(1)),
            (ItemManager.isActiveCoPilot2, PilotManager.GetCoPilotUsing(2)),
        ];
        for (int i = 0; i < seats.Length; i++)
        {
            bool isShown = ItemManager.isActivePilot && seats[i].Flies && seats[i].Pilot > 0;
            portraits[i].Transform.Parent!.GameObject.SetActive(isShown);
            if (isShown)
                portraits[i].Sprite = PilotBook.Portrait(seats[i].Pilot);
        }
    }

    /// <summary>Moves the portraits aside, because matches show the chat in their usual place.</summary>
    void MovePortraitsAside()
    {
        UIRect row = portraits[0].Transform.Parent!.Parent!.GameObject.Get<UIRect>()!;
        row.AnchoredPosition = new(74, -116);
        row.Transform.LocalScale = new(0.7f);
    }

    void StartSquadDrops(GameManager battle)
    {
        if (PlayerController.HasSquad(PilotSquad.Miracle))
            StartRoutine(RepeatEvery(MiraclePeriod, DropMiracle));
        else if (PlayerController.HasSquad(PilotSquad.Secret))
            StartRoutine(RepeatEvery(DronePeriod, DropDrone));
        else if (
            PlayerController.HasSquad(PilotSquad.Raptor)
            && !ItemManager.isSpecialMode
            && !battle.survival
            && !ItemManager.IsPVPRandomShip()
        )
            Drop(BonusController.TypeOfShip(Rng.Range(2, 4)), 2);
    }

    static IEnumerator RepeatEvery(float seconds, Action drop)
    {
        while (true)
        {
            yield return Wait.Seconds(seconds);
            drop();
        }
    }

    static void DropMiracle()
    {
        int luck = Rng.Range(0, 100);
        if (luck < 40)
            Drop(BonusController.BULLET_ITEM_INDEX);
        else if (luck < 65 && !ItemManager.IsPVPRandomShip())
            DropShip();
        else if (luck < 90)
            DropDrone();
        else
            Drop(BonusController.SUPER_ITEM_INDEX);
    }

    static void DropDrone()
    {
        if (ItemManager.countAvailableMini > 0)
            Pools
                .Spawn<BonusMiniController>("BonusMini", Place(2.5f))
                .SetType(Rng.Range(0, ItemManager.countAvailableMini));
    }

    /// <summary>Drops a random ship that the player owns, other than the current one.</summary>
    static void DropShip()
    {
        int[] others =
        [
            .. BonusController
                .GetUnlockedShipIndexes(GameManager.Instance.isPvP)
                .Where(static ship => ship != PlayerController.Instance.typeBull),
        ];
        if (others.Length > 0)
            Drop(others[Rng.Range(0, others.Length)]);
    }

    static void Drop(int kind, float width = 2.5f) => Pools.Spawn<BonusController>("Bonus", Place(width)).SetType(kind);

    static Vector2 Place(float width) => new(Rng.Range(-width, width), AboveView);

    static void StrengthenRevivedShip()
    {
        if (!PlayerController.HasSquad(PilotSquad.Jupiter))
            return;
        PlayerController.Instance.LevelBullUp(1);
        PlayerController.Instance.LevelBullUp(1);
    }
}
