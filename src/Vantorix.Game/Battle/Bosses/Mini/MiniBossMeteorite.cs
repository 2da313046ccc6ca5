using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A meteor that loses pieces along with its health. Each lost piece after the first adds a bullet to its rings.
/// </summary>
public class MiniBossMeteorite : Component
{
    public GameObject[] pieceMeteorite = [];
    public SkarvelCircleShot? circle1;
    public SkarvelCircleShot? circle2;
    public SkarvelCircleShot? circle3;

    /// <summary>Starts to fire when half of the pieces are gone.</summary>
    public GameObject? gun2;
    public Enemy enemy = null!;
    public float hpCheck;
    public int totalPiece;

    protected override void Start()
    {
        totalPiece = pieceMeteorite.Length;
        StartRoutine(Watch());
    }

    /// <summary>
    /// Removes pieces until as many are left as the remaining health is worth, even after a large loss at once.
    /// </summary>
    IEnumerator Watch()
    {
        while (totalPiece > 0)
        {
            yield return Wait.Seconds(1);
            hpCheck = enemy.maxHp / pieceMeteorite.Length;
            int targetCount = enemy.hp <= 0 ? 0 : Math.Max(1, (int)MathF.Ceiling(enemy.hp / hpCheck));
            while (totalPiece > targetCount)
                ShedPiece();
        }
    }

    void ShedPiece()
    {
        int index = pieceMeteorite.Length - totalPiece;
        totalPiece--;
        pieceMeteorite[index].SetActive(false);
        if (totalPiece == 0)
            return;
        BattleEffects.Spawn("EffDie", pieceMeteorite[index].Transform.Position);
        foreach (SkarvelCircleShot? ring in new[] { circle1, circle2, circle3 })
        {
            if (ring != null)
                ring._BulletNum = pieceMeteorite.Length + index;
        }
        if (totalPiece == pieceMeteorite.Length / 2)
            gun2?.SetActive(true);
    }
}
