using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A meteor that loses pieces along with its health. Each lost piece after the first adds a bullet to its rings.
/// </summary>
public class MiniBossMeteorite : Component
{
    public GameObject[] Pieces = [];
    public CircleShot[] Rings = [];

    /// <summary>Starts to fire when half of the pieces are gone.</summary>
    public GameObject? SecondGun;
    public Enemy Enemy = null!;
    public float HealthPerPiece;
    public int PiecesLeft;

    protected override void Start()
    {
        PiecesLeft = Pieces.Length;
        StartRoutine(ShedPiecesWithHealth());
    }

    /// <summary>
    /// Removes pieces until as many are left as the remaining health is worth, even after a large loss at once.
    /// </summary>
    IEnumerator ShedPiecesWithHealth()
    {
        while (PiecesLeft > 0)
        {
            yield return Wait.Seconds(1);
            HealthPerPiece = Enemy.MaxHealth / Pieces.Length;
            int piecesToKeep = Enemy.Health <= 0 ? 0 : Math.Max(1, (int)MathF.Ceiling(Enemy.Health / HealthPerPiece));
            while (PiecesLeft > piecesToKeep)
                ShedPiece();
        }
    }

    void ShedPiece()
    {
        int index = Pieces.Length - PiecesLeft;
        PiecesLeft--;
        Pieces[index].SetActive(false);
        if (PiecesLeft == 0)
            return;
        BattleEffects.Spawn("EnemyDeath", Pieces[index].Transform.Position);
        foreach (CircleShot ring in Rings)
            ring.BulletCount = Pieces.Length + index;
        if (PiecesLeft == Pieces.Length / 2)
            SecondGun?.SetActive(true);
    }
}
