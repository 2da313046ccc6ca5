using System.Collections;

namespace Vantorix.Game;

/// <summary>A meteor that sheds pieces as it loses health, and with each of them fires denser rings.</summary>
public class MiniBossMeteorite : Component
{
    public GameObject[] pieceMeteorite = [];
    public SkarvelCircleShot? circle1, circle2, circle3;

    /// <summary>Joins in when half the pieces are gone.</summary>
    public GameObject? gun2;
    public Enemy enemy = null!;
    public float hpCheck;
    public int totalPiece;

    protected override void Start()
    {
        totalPiece = pieceMeteorite.Length;
        StartRoutine(Watch());
    }

    /// <summary>However much it loses at once, as many pieces stay as its health is worth.</summary>
    IEnumerator Watch()
    {
        while (totalPiece > 0)
        {
            yield return Wait.Seconds(1);
            hpCheck = enemy.maxHp / pieceMeteorite.Length;
            int worth = enemy.hp <= 0 ? 0 : Math.Max(1, (int)MathF.Ceiling(enemy.hp / hpCheck));
            while (totalPiece > worth)
                Shed();
        }
    }

    void Shed()
    {
        int gone = pieceMeteorite.Length - totalPiece--;
        pieceMeteorite[gone].SetActive(false);
        if (totalPiece == 0)
            return;
        BattleEffects.Spawn("EffDie", pieceMeteorite[gone].Transform.Position);
        foreach (SkarvelCircleShot? ring in new[] { circle1, circle2, circle3 })
        {
            if (ring != null)
                ring._BulletNum = pieceMeteorite.Length + gone;
        }
        if (totalPiece == pieceMeteorite.Length / 2)
            gun2?.SetActive(true);
    }
}
