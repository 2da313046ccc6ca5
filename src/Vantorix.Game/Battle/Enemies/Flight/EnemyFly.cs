namespace Vantorix.Game;

/// <summary>Flies a wave enemy: its way in, and what it does once it is there.</summary>
public partial class EnemyFly : Component
{
    public Enemy enemy = null!;

    [Unbuilt("enemy flight")]
    public void StartFly(Vector2[] paths, bool loopPath, bool isCuver, float durationMove, bool hitTofly, float durationHit, bool jumpToChar,
        float delayJump, bool moveToChar, float durationMoveToChar, bool newType, float delayTimeStart, bool isSquidMove, float timeDelayMoveSquid,
        float durationSquidMove, float durationBetweentSquidMove, bool isMoveRound, bool isLoopMoveAroud, float delayStartMoveAround,
        float delayNextMoveAround, float nextSwad, bool isSwapped, bool isMoveType2, float durationNextPointV2, float durationTransit,
        float durationMove2, float speedMove2, Vector2[] pathsV2, int isNewApear, bool isSwappedEnemy, float durationSwap, int totalPointSwapp,
        int[] pathsIDSwap, int idSwapp, bool isTeleEnemy, float timeBetwenMove, float durationMoveTele, float flyEndless,
        float timedelayFlyEndless, bool protectedEne, bool isUniverseXMini)
    { }

    [Unbuilt("enemy flight")]
    public void BeFrozen(float delay) { }

    [Unbuilt("enemy flight")]
    public void CancelFrozen() { }

    [Unbuilt("enemy flight")]
    public void Stun(float delay) { }

    [Unbuilt("enemy flight")]
    public void SetMoveSpeedMult(float spdMult) { }

    /// <summary>An awaited hit sends it at the ship.</summary>
    [Unbuilt("enemy flight")]
    public void TakeDmg() { }

    [Unbuilt("enemy flight")]
    public void KillMove() { }

    [Unbuilt("enemy flight")]
    public void stopMoveAround() { }
}
