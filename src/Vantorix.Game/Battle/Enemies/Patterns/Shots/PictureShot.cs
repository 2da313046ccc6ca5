using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Draws a picture in bullets from a text file, in which each star is a bullet. The last line is fired first, so that
/// players see the picture the right way up.
/// </summary>
public class PictureShot : PatternShot
{
    /// <summary>Path of the text file under data/.</summary>
    public string PictureFile = "";
    public float CenterAngle = 180;
    public float DegreesBetweenColumns = 3;
    public float SecondsBetweenLines = 0.1f;

    /// <summary>The lines of the picture in the order in which they are fired.</summary>
    List<string>? lines;

    /// <summary>The file from which <see cref="lines"/> were read.</summary>
    string linesFile = "";

    protected override bool HasRequiredSettings => BulletSpeed > 0 && PictureFile != "";

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        if (lines == null || linesFile != PictureFile)
        {
            lines = ParsePicture(Assets.ReadText(PictureFile) ?? "");
            linesFile = PictureFile;
        }
        if (lines.Count == 0)
            yield break;
        float startAngle = GetFirstColumnAngle(lines[0].Length);
        for (int line = 0; line < lines.Count; line++)
        {
            if (line > 0 && SecondsBetweenLines > 0)
                yield return Pause(SecondsBetweenLines);
            for (int column = 0; column < lines[line].Length; column++)
            {
                if (lines[line][column] == '*' && !Fire(BulletSpeed, startAngle + DegreesBetweenColumns * column))
                    yield break;
            }
        }
    }

    /// <summary>
    /// Returns the angle of the first column. An odd number of columns is centred: with a centre of 180 and 10 degrees
    /// between columns, three are at 170, 180 and 190. An even number is one column beside the centre: four are at 155,
    /// 165, 175 and 185.
    /// </summary>
    float GetFirstColumnAngle(int columnCount)
    {
        bool hasMiddleColumn = columnCount % 2 == 1;
        return hasMiddleColumn
            ? CenterAngle - DegreesBetweenColumns * (columnCount / 2)
            : CenterAngle - (DegreesBetweenColumns * columnCount * 0.5f + DegreesBetweenColumns * 0.5f);
    }

    internal static List<string> ParsePicture(string text)
    {
        if (text.Length == 0)
            Log.Warning($"The picture of a {nameof(PictureShot)} is missing or empty.");
        string[] allLines = text.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries);
        List<string> pictureLines = [.. allLines.Where(static line => line[0] != '#')];
        pictureLines.Reverse();
        return pictureLines;
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class PictureLockOnShot : PictureShot
{
    protected override bool IsLockOn => true;
}
