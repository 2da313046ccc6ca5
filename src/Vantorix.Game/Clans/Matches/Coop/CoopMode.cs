namespace Vantorix.Game;

/// <summary>A co-op battle: both players fight the same waves, and each sees the other's ship.</summary>
sealed class CoopMode : MultiplayerMode
{
    public CoopMode()
        : base("Coop", "LoadingCoop", MatchFormat.TwoPlayers) { }

    public override string ExitScene => MatchHub.Scene;
    public override bool CountsPoints => true;

    public override void AddSceneObjects() => Templates.Create("Battle/CoopFriend");

    /// <summary>After the battle, the player leaves the room without a result.</summary>
    public override bool HasResult => false;

    public override void HandleWin(BattleManager battle) { }

    public override void HandleLoss(BattleManager battle) { }
}
