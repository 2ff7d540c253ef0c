using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit;

public static class RandomTools
{
    /// <summary>Picks an item as often as its weight says. A single item is picked without asking for its weight.</summary>
    public static bool TryGetRandomWeightedItem<T>(IReadOnlyList<T> items, Func<T, float> fetchWeight, [MaybeNullWhen(false)] out T item)
    {
        ArgumentNullException.ThrowIfNull(items);
        ArgumentNullException.ThrowIfNull(fetchWeight);
        item = items.Count == 1 ? items[0] : default!;
        if (items.Count == 1) return true;
        float sum = 0;
        for (int i = 0; i < items.Count; i++)
        {
            float weight = fetchWeight(items[i]);
            if (weight <= 0) continue;
            // Each one replaces the choice so far with its share of the weights seen: in the end all chances are right.
            sum += weight;
            if (Chance.Float(0, sum) <= weight) item = items[i];
        }
        return sum > 0;
    }

    /// <inheritdoc cref="DivideUnevenly(float, Span{float}, float, float, float)"/>
    public static float[] DivideUnevenly(float amount, int count, float maxDeviation, float lowerLimit, float upperLimit)
    {
        var parts = new float[count];
        DivideUnevenly(amount, parts, maxDeviation, lowerLimit, upperLimit);
        return parts;
    }

    /// <summary>
    /// Splits an amount into random parts that add up to it, near the average and within the limits. The first part takes
    /// what the others leave.
    /// </summary>
    public static void DivideUnevenly(float amount, Span<float> parts, float maxDeviation, float lowerLimit, float upperLimit)
    {
        if (parts.IsEmpty) throw new DivideByZeroException();
        float average = amount / parts.Length;
        if (lowerLimit > upperLimit) throw new ArgumentException("The provided limits overlap each other.");
        if (upperLimit < average)
            throw new ArgumentException("The resulting fractions can never fall within the provided limits using the supplied amount and denominator.");
        float low = Math.Max(lowerLimit, average - maxDeviation), high = Math.Min(upperLimit, average + maxDeviation);
        for (int left = parts.Length - 1; left > 0; left--)
        {
            parts[left] = Chance.Float(Math.Max(amount - high * left, low), Math.Min(amount - low * left, high));
            amount -= parts[left];
        }
        parts[0] = amount;
    }
}

public static class ListExtensions
{
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = Chance.Int(i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
