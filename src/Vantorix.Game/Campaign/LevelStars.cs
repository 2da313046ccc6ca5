/*
 * Shows a level's stars by activating as many of the three objects as were earned and spreading
 * them around the centre. Show always starts from HideAll, so a lower count leaves no star behind
 * from an earlier call.
 */
namespace Vantorix.Game;

/// <summary>One to three stars side by side.</summary>
public sealed class LevelStars : Component
{
    /// <summary>Horizontal positions of the stars, by their number.</summary>
    static readonly float[][] StarPositions =
    [
        [],
        [0],
        [20, -20],
        [0, -40, 40],
    ];

    public Transform FirstStar = null!;
    public Transform SecondStar = null!;
    public Transform ThirdStar = null!;

    Transform[] Stars => [FirstStar, SecondStar, ThirdStar];

    public void Show(int count)
    {
        HideAll();
        // Counts outside 0 to 3 show no stars.
        if (count < 0 || count >= StarPositions.Length)
            return;
        Transform[] stars = Stars;
        for (int i = 0; i < count; i++)
        {
            // The row is chosen by the count, the column by the star: with 2 stars, the first goes
            // to 20 and the second to -20.
            stars[i].LocalPosition = new Vector2(StarPositions[count][i], 0);
            stars[i].GameObject.SetActive(true);
        }
    }

    public void HideAll()
    {
        foreach (Transform star in Stars)
            star.GameObject.SetActive(false);
    }
}
