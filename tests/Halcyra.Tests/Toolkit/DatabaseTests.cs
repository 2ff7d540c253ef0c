/*
 * Checks how Database assigns NumId and finds records by number or class. A record that comes with
 * zero is given a number, while a positive number is kept if it is still free. Records builds
 * records that are not yet in the database, and Ids reads back the numbers in it.
 */
namespace Tests.Toolkit;

public class DatabaseTests : RuntimeTest
{
    class Record : DataAsset, IDatabaseRecord
    {
        public int NumId { get; set; }
    }

    sealed class SpecialRecord : Record;

    readonly Database<Record> database = new();

    static Record[] Records(params int[] ids) => [.. ids.Select(id => new Record { NumId = id })];

    int[] Ids => [.. database.Records.Select(r => r.NumId)];

    [Fact]
    public void Hands_out_numbers_that_were_never_used()
    {
        var records = Records(0, 5, 0, 3, 5);
        // The first zero becomes 1, 5 is kept, the next zero becomes 6, one above the highest so
        // far, 3 is kept, and the second 5 is refused.
        Assert.Equal([true, true, true, true, false], records.Select(database.Add));
        Assert.Equal([1, 5, 6, 3], Ids);
        Assert.True(database.Remove(records[2]));
        // Number 6 has just become free, yet the new record gets 7. Only Clear starts again at 1.
        database.AddRange(Records(0));
        Assert.Equal([1, 5, 3, 7], Ids);
        database.Clear();
        database.AddRange(Records(0));
        Assert.Equal([1], Ids);
    }

    [Fact]
    public void Removing_a_twin_leaves_the_record_that_has_the_number()
    {
        var records = Records(2, 2);
        database.AddRange(records);
        // The second record was refused when it was added. Remove has to compare the record
        // itself, since going by the number alone would throw out the first.
        Assert.False(database.Remove(records[1]));
        Assert.Same(records[0], database.Get(2));
    }

    [Fact]
    public void Templates_without_a_number_get_one_after_all_others_and_a_warning()
    {
        var templates = Records(0, 4, -1);
        templates[0].Name = "Bolt";
        database.AddTemplateRange(templates);
        // Zero and -1 wait until 4 is in and then become 5 and 6, with one complaint for each.
        Assert.Equal([4, 5, 6], Ids);
        Assert.Equal(2, Complaints.Count);
        Assert.Contains("Bolt", Complaints[0]);
    }

    [Fact]
    public void Finds_records_by_number_and_class()
    {
        var special = new SpecialRecord();
        database.AddRange([.. Records(1), special]);
        Assert.Equal([special], database.FindByType<SpecialRecord>());
        Assert.Equal([false, true, false], new[] { 0, 2, -3 }.Select(database.Contains));
    }
}
