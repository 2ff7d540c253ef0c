/*
 * Keeps the store's payments in a list and mirrors them to a text file, where a line holds an id,
 * a product id and a state, parted by spaces. The constructor fills the list from the file. Add,
 * Finish and Remove change the list first, then Write puts the whole of it on the disk.
 */
namespace Halcyra.Commerce;

/// <param name="IsFinished">The game has said that the goods are safe.</param>
sealed record StorePayment(string Id, string ProductId, bool IsFinished);

/// <summary>All payments, a line each. A change lies on the disk when its call returns.</summary>
sealed class StoreBook
{
    const string Open = "open", Finished = "finished";

    readonly string path;
    readonly List<StorePayment> payments = [];

    public StoreBook(string path)
    {
        this.path = path;
        if (!File.Exists(path)) return;
        // A line that doesn't split into exactly three parts is skipped, so ids must hold no
        // spaces. A state other than "finished" counts as open.
        foreach (string line in File.ReadLines(path))
            if (line.Split(' ') is [var id, var productId, var state]) payments.Add(new(id, productId, state == Finished));
    }

    /// <summary>
    /// Evaluated anew over the live list: copy it before calling Finish or Remove in a loop, as a
    /// changed list ends the enumeration with an exception.
    /// </summary>
    public IEnumerable<StorePayment> Unfinished => payments.Where(payment => !payment.IsFinished);

    public StorePayment? Find(string productId) => payments.Find(payment => payment.ProductId == productId);

    /// <summary>None if the disk doesn't take it: then nothing is paid.</summary>
    public StorePayment? Add(Product product)
    {
        var payment = new StorePayment(Guid.NewGuid().ToString("N"), product.Id, IsFinished: false);
        // Write takes its text from the list, so the payment goes in first and comes out again if
        // the write fails.
        payments.Add(payment);
        if (Write()) return payment;
        payments.Remove(payment);
        return null;
    }

    public void Finish(string id)
    {
        int place = payments.FindIndex(payment => payment.Id == id);
        if (place < 0 || payments[place].IsFinished) return;
        payments[place] = payments[place] with { IsFinished = true };
        Write();
    }

    public void Remove(string productId)
    {
        if (payments.RemoveAll(payment => payment.ProductId == productId) > 0) Write();
    }

    bool Write()
    {
        var text = string.Concat(payments.Select(payment => $"{payment.Id} {payment.ProductId} {(payment.IsFinished ? Finished : Open)}\n"));
        try { Files.Replace(path, System.Text.Encoding.UTF8.GetBytes(text)); }
        catch (Exception exception) when (DiskTrouble.IsCauseOf(exception))
        {
            Log.Error($"The store's book can't be written: {exception.Message}");
            return false;
        }
        return true;
    }
}
