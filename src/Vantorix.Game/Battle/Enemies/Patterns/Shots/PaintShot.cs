using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Draws a picture in bullets from a text file, in which each star is a bullet. The last line is fired first.
/// </summary>
public class PaintShot : PatternShot
{
    /// <summary>Path of the text file under data/.</summary>
    public string PictureFile = "";
    public float CenterAngle = 180;
    public float DegreesBetweenColumns = 3;
    public float SecondsBetweenLines = 0.1f;

    /// <summary>The lines of the picture in the order in which they are fired.</summary>
    List<string>? rows;

    /// <summary>The file from which <see cref="rows"/> were read.</summary>
    string rowsFile = "";

    protected override bool HasRequiredSettings => BulletSpeed > 0 && PictureFile != "";

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        if (rows == null || rowsFile != PictureFile)
        {
            rows = ParsePicture(Assets.ReadText(PictureFile) ?? "");
            rowsFile = PictureFile;
        }
        if (rows.Count == 0)
            yield break;
        int width = rows[0].Length;
        bool hasMiddleColumn = width % 2 == 1;
        float startAngle = hasMiddleColumn
            ? CenterAngle - DegreesBetweenColumns * (width / 2)
            : CenterAngle - (DegreesBetweenColumns * width * 0.5f + DegreesBetweenColumns * 0.5f);
        for (int row = 0; row < rows.Count; row++)
        {
            if (row > 0 && SecondsBetweenLines > 0)
                yield return Pause(SecondsBetweenLines);
            for (int column = 0; column < rows[row].Length; column++)
            {
                if (rows[row][column] == '*' && !Fire(BulletSpeed, startAngle + DegreesBetweenColumns * column))
                    yield break;
            }
        }
    }

    internal static List<string> ParsePicture(string text)
    {
        if (text.Length == 0)
            Log.Warning("The picture of a PaintShot is missing or empty.");
        string[] lines = text.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries);
        List<string> pictureLines = [.. lines.Where(static line => line[0] != '#')];
        pictureLines.Reverse();
        return pictureLines;
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class PaintLockOnShot : PaintShot
{
    protected override bool IsLockOn => true;
}
