using System.Numerics;

namespace Vantorix.Tests;

/// <summary>
/// A test with recorded battles. It is skipped where functions such as the sine differ in the last digit from those of
/// the machine that has recorded them, because the smallest difference soon changes the whole battle.
/// </summary>
sealed class SameMathTheoryAttribute : TheoryAttribute
{
    public const string FileName = "machine";

    /// <summary>Changes with the smallest difference in any of the functions that the game uses.</summary>
    public static readonly string Fingerprint =
        $"Functions of the machine that recorded this: {ComputeFingerprint():x8}";

    /// <summary>Whether the records can be compared on this machine.</summary>
    public static bool IsSameMachine
    {
        get
        {
            string file = Record.GetFile(RecordedBattleTests.Folder, FileName);
            return !File.Exists(file) || File.ReadAllText(file).Trim() == Fingerprint;
        }
    }

    public SameMathTheoryAttribute()
    {
        if (!Record.IsRecording && !IsSameMachine)
            Skip =
                "This machine computes some functions differently from the one that recorded the battles. To compare them, run ./test --record before you change anything.";
    }

    static uint ComputeFingerprint()
    {
        uint fingerprint = 0;
        for (int i = 1; i <= 5000; i++)
        {
            float x = i * 0.37f;
            Vector2 point = new(x, 1 / x);
            Vector2 turned = Vector2.Transform(point, Matrix3x2.CreateRotation(x));
            float[] results =
            [
                MathF.Sin(x),
                MathF.Cos(x),
                MathF.Tan(x),
                MathF.Tanh(1 / x),
                MathF.Atan2(x, 3),
                MathF.Pow(x, 0.3f),
                MathF.Exp(-1 / x),
                MathF.Log(x),
                (float)Math.Sin(x),
                (float)Math.Pow(x, 0.3),
                turned.X,
                Vector2.Normalize(point).X,
                Vector2.Lerp(point, turned, 0.3f).X,
                Vector2.Dot(point, turned),
            ];
            foreach (float result in results)
                fingerprint = fingerprint * 31 + BitConverter.SingleToUInt32Bits(result);
        }
        return fingerprint;
    }
}
