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

    /// <summary>Whether the pieces fly off in random directions instead of each in its own up direction.</summary>
    public bool IsDirectionRandom;
    public bool ShouldBlowOnEnable;
    public float BlowDelay;
    public ParticleSystem? BlowEffect;
    public string StartSound = "";
    public string BlowSound = "explosion-large";
    public GameObject[] HiddenObjects = [];
    public BossController? Boss;

    /// <summary>Seconds for which the boss is stunned; 0 for no stun.</summary>
    public float StunSeconds;

    protected override void OnEnable()
    {
        if (ShouldBlowOnEnable)
            Blow();
    }

    public void Blow()
    {
        if (StunSeconds > 0)
            Boss?.ApplyStun(StunSeconds);
        if (StartSound != "")
            SoundManager.Instance.PlayEffect(StartSound);
        StartRoutine(BlowOffPieces());
    }

    IEnumerator BlowOffPieces()
    {
        yield return Wait.Seconds(BlowDelay);
        BlowEffect?.Play();
        SoundManager.Instance.PlayEffect(BlowSound);
        Array.ForEach(HiddenObjects, static part => part.SetActive(false));
        foreach (GameObject piece in Pieces.Where(Alive.IsAlive))
        {
            Vector2 direction = IsDirectionRandom ? RandomDirection() : piece.Transform.Up;
            Wreckage.Throw(piece, direction * Wreckage.VaryForce(PieceForce), PieceSpinRange, PieceGravity);
            piece.ShrinkAway(PieceLifetime);
        }
        Pieces = [];
    }

    static Vector2 RandomDirection() =>
        new(Wreckage.RandomSign(GameRandom.Range(0.5f, 1)), Wreckage.RandomSign(GameRandom.Range(0.5f, 1)));
}
