using System.Collections;

namespace Vantorix.Game;

/// <summary>The pilots in a battle: their portraits, and the pickups that a complete squad sends.</summary>
public sealed class BattlePilots : Component
{
    const float PickupStartY = 8;
    const float DronePeriod = 30;
    const float MiraclePeriod = 60;

    /// <summary>The captain first.</summary>
    public Image[] Portraits = [];

    protected override void Wake() => BattleScreen.Instance!.ActivePilotSquad = PilotManager.GetActiveSquad();

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.IsSurvival || battle.IsUniverseX)
        {
            PlayerState.IsCaptainActive = false;
            PilotManager.ResetSkillBonuses();
        }
        ShowPortraits();
        if (MatchFlow.Current != null)
            MovePortraitsAside();
        if (!battle.IsBossRush)
            StartSquadDrops(battle);
        BattleScreen.OnPlayerRevived += StrengthenRevivedShip;
    }

    protected override void OnDestroy() => BattleScreen.OnPlayerRevived -= StrengthenRevivedShip;

    void ShowPortraits()
    {
        (bool Flies, int Pilot)[] seats =
        [
            (true, PilotManager.GetCaptain()),
            (PlayerState.IsCoPilot1Active, PilotManager.GetCoPilot(1)),
            (PlayerState.IsCoPilot2Active, PilotManager.GetCoPilot(2)),
        ];
        for (int i = 0; i < seats.Length; i++)
        {
            bool isShown = PlayerState.IsCaptainActive && seats[i].Flies && seats[i].Pilot > 0;
            Portraits[i].Transform.Parent!.GameObject.SetActive(isShown);
            if (isShown)
                Portraits[i].Sprite = PilotBook.Portrait(seats[i].Pilot);
        }
    }

    /// <summary>Moves the portraits aside, because matches show the chat in their usual place.</summary>
    void MovePortraitsAside()
    {
        UIRect row = Portraits[0].Transform.Parent!.Parent!.GameObject.Get<UIRect>()!;
        row.AnchoredPosition = new(74, -116);
        row.Transform.LocalScale = new(0.7f);
    }

    void StartSquadDrops(BattleManager battle)
    {
        if (PlayerController.HasSquad(PilotSquad.Miracle))
            StartRoutine(RepeatEvery(MiraclePeriod, DropRandomPickup));
        else if (PlayerController.HasSquad(PilotSquad.Secret))
            StartRoutine(RepeatEvery(DronePeriod, DropDrone));
        else if (
            PlayerController.HasSquad(PilotSquad.Raptor)
            && !PlayerState.IsMission
            && !battle.IsSurvival
            && !PlayerState.IsRandomShipMatch()
        )
            DropPickup(Pickup.TypeOfShip(GameRandom.Range(2, 4)), 2);
    }

    static IEnumerator RepeatEvery(float seconds, Action drop)
    {
        while (true)
        {
            yield return Wait.Seconds(seconds);
            drop();
        }
    }

    static void DropRandomPickup()
    {
        int luck = GameRandom.Range(0, 100);
        if (luck < 40)
            DropPickup(Pickup.PowerUp);
        else if (luck < 65 && !PlayerState.IsRandomShipMatch())
            DropShip();
        else if (luck < 90)
            DropDrone();
        else
            DropPickup(Pickup.SuperMode);
    }

    static void DropDrone()
    {
        if (PlayerState.DroppableDroneCount > 0)
            Pools
                .Spawn<DronePickup>("BonusMini", RandomStartPosition(2.5f))
                .SetDrone(GameRandom.Range(0, PlayerState.DroppableDroneCount));
    }

    /// <summary>Drops a random ship that the player owns, other than the current one.</summary>
    static void DropShip()
    {
        int[] others =
        [
            .. Pickup
                .GetUnlockedShipIndexes(BattleManager.Instance.IsPvP)
                .Where(static ship => ship != PlayerController.Instance.CurrentShipIndex),
        ];
        if (others.Length > 0)
            DropPickup(others[GameRandom.Range(0, others.Length)]);
    }

    static void DropPickup(int kind, float width = 2.5f) =>
        Pools.Spawn<Pickup>("Bonus", RandomStartPosition(width)).SetType(kind);

    static Vector2 RandomStartPosition(float width) => new(GameRandom.Range(-width, width), PickupStartY);

    static void StrengthenRevivedShip()
    {
        if (!PlayerController.HasSquad(PilotSquad.Jupiter))
            return;
        PlayerController.Instance.RaisePower(1);
        PlayerController.Instance.RaisePower(1);
    }
}
