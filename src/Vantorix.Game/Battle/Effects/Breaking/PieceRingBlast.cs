using System.Collections;

namespace Vantorix.Game;

/// <summary>Blows a ring of parts off a boss, each of them outwards, and can stun the boss.</summary>
public class PieceRingBlast : Component
{
    const float PieceLifetime = 2.5f;

    public GameObject[] Pieces = [];
    public float[] PieceSpinRange = [2, 3];
    public float PieceForce = 4;
    public float PieceGravity;
    public float BlowDelay;
    public string BlowSound = "explosion-large";
    public BossController? Boss;

    /// <summary>Seconds for which the boss is stunned; 0 for no stun.</summary>
    public float StunSeconds;

    public void Detonate()
    {
        if (StunSeconds > 0)
            Boss?.ApplyStun(StunSeconds);
        StartRoutine(BlowOffPieces());
    }

    IEnumerator BlowOffPieces()
    {
        yield return Wait.Seconds(BlowDelay);
        SoundManager.Instance.PlayEffect(BlowSound);
        foreach (GameObject piece in Pieces.Where(Alive.Exists))
        {
            Vector2 push = piece.Transform.Up * Wreckage.VaryForce(PieceForce);
            Wreckage.Throw(piece, push, PieceSpinRange, PieceGravity);
            piece.ShrinkAway(PieceLifetime);
        }
        Pieces = [];
    }
}
