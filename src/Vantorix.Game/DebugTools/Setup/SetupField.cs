using System.Globalization;

namespace Vantorix.Game;

/// <summary>A value of the player's data in an input field. If the field is empty, the data stays unchanged.</summary>
/// <param name="isList">Whether the field can hold several numbers, separated by commas.</param>
public sealed class SetupField(string label, Func<string> read, Action<int[]> write, bool isList = false)
{
    public string Label => label;
    public bool IsList => isList;
    public string Value { get; set; } = "";

    /// <summary>A single number in the save file.</summary>
    /// <param name="onSaved">What else to do when the number is saved.</param>
    /// <param name="isProtected">Whether it is one of the important numbers in <see cref="ProtectedData"/>.</param>
    public static SetupField ForNumber(
        string label,
        string key,
        Action<int>? onSaved = null,
        bool isProtected = false
    ) =>
        new(
            label,
            () =>
            {
                if (!SaveData.HasKey(key))
                    return "";
                int number = isProtected ? ProtectedData.Get(key) : SaveData.GetInt(key);
                return $"{number}";
            },
            numbers =>
            {
                if (isProtected)
                    ProtectedData.Set(key, numbers[0]);
                else
                    SaveData.SetInt(key, numbers[0]);
                onSaved?.Invoke(numbers[0]);
            }
        );

    /// <summary>The numbers of all owned items, such as "1,2,5".</summary>
    public static SetupField ForOwnedItems(string label, int max, Func<int, int> getAmount, Action<int[]> write) =>
        new(
            label,
            () => string.Join(',', Enumerable.Range(1, max).Where(number => getAmount(number) > 0)),
            write,
            isList: true
        );

    public bool IsValid =>
        Parts.All(static part => int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out _))
        && (isList || Parts.Length <= 1);

    string[] Parts => Value.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public void Load() => Value = read();

    public void Save()
    {
        if (Parts.Length > 0)
            write([.. Parts.Select(static part => int.Parse(part, CultureInfo.InvariantCulture))]);
    }
}

/// <summary>A test option that is stored in the save file.</summary>
/// <param name="isFlag">Whether it is stored as a boolean. Otherwise it is the number 0 or 1.</param>
public sealed class SetupSwitch(string label, string key, bool isFlag = false)
{
    public string Label => label;
    public bool IsOn { get; set; }

    public void Load() => IsOn = isFlag ? SaveData.GetBool(key) : SaveData.GetInt(key) == 1;

    public void Save()
    {
        if (isFlag)
            SaveData.SetBool(key, IsOn);
        else
            SaveData.SetInt(key, IsOn ? 1 : 0);
    }
}
