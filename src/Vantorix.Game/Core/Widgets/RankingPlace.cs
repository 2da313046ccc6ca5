namespace Vantorix.Game;

/// <summary>Shows a player's place in a row of a ranking.</summary>
static class RankingPlace
{
    /// <summary>Shows a medal for the first three places, and a number for the others.</summary>
    /// <param name="place">0 for a player who has no place yet, which is shown as a dash.</param>
    public static void Show(int place, Image medal, Text text)
    {
        bool hasMedal = place is > 0 and <= 3;
        medal.GameObject.SetActive(hasMedal);
        if (hasMedal)
        {
            medal.Sprite = Sprite.Load("icons/rank-" + place);
            text.Value = "";
        }
        else
        {
            text.Value = place == 0 ? "–" : FormatNumber(place);
        }
    }
}
